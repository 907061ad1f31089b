/*
 * Turns the pointer's position into a line through the main camera's view and moves the object to
 * what the line hits, plus an offset. Without a camera or a hit the object stays where it is.
 */
#include "game/devtools/probes/MouseDebugging.h"

#include "engine/input/Input.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"

namespace game {

DESCRIBE(MouseDebugging) {
    BASE(Component);
    FIELD(OffsetFromCollision);
}

void MouseDebugging::OnFrame() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera)
        return;
    const Vec2 onScreen = Input::Pointer().position / Vec2(Screen::Width(), Screen::Height());
    // Maps the camera's part of the screen to -1..1. With a viewport over the whole screen, 0.75
    // becomes 0.5.
    const Vec2 inClip =
        2.0f * (onScreen - Vec2(camera->viewport)) / Vec2(camera->viewport.z, camera->viewport.w) - 1.0f;
    const Mat4 clipToWorld = glm::inverse(camera->ViewToClip() * camera->WorldToView());
    const auto at = [&](float depth) {
        // The inverse projection leaves a scale in w, so the point has to be divided by it to be
        // in world space.
        const Vec4 point = clipToWorld * Vec4(inClip, depth, 1);
        return Vec3(point) / point.w;
    };
    if (const auto hit = PhysicsQuery::Line(at(-1), at(1), {.layers = LayerMask::Of(Layer::Default)}))
        GetObject().SetPosition(hit->point + OffsetFromCollision);
}

} // namespace game
