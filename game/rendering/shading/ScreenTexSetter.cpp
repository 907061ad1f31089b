/*
 * Finds where ScreenCenter lies in screen pixels and hands that to one material of the Drawable
 * beside it.
 */
#include "game/rendering/shading/ScreenTexSetter.h"

#include "engine/platform/Screen.h"
#include "engine/render/Drawable.h"
#include "engine/render/camera/Camera.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(ScreenTexSetter) {
    BASE(Component);
    FIELD(ScreenCenter);
    FIELD(CenterOffset);
    FIELD(MaterialIndex);
}

void ScreenTexSetter::UpdateShader() {
    if (!m_Renderer)
        m_Renderer = Get<Drawable>();
    // The cast makes a negative index huge, so it is refused like one past the end.
    if (!m_Renderer || size_t(MaterialIndex) >= m_Renderer->materials.size())
        return;
    Vec2 center(0);
    if (const Ref<Camera> camera = CameraZoom::MainCameraForEffects(); camera && ScreenCenter) {
        const Vec4& viewport = camera->viewport;
        // In a viewport that starts at 0.5 and is 0.5 wide, a point half way across lies at 0.75,
        // or pixel 1440 of 1920.
        center =
            (Vec2(viewport) + Vec2(camera->WorldToViewport(ScreenCenter->Position())) * Vec2(viewport.z, viewport.w)) *
            Vec2(Screen::Width(), Screen::Height());
    }
    m_Renderer->Properties(MaterialIndex).Set("_ScreenTexCenter", Vec4(center, CenterOffset));
}

} // namespace game
