/*
 * Turns the object whenever its Drawable announces a camera, so each view gets its own angle.
 */
#include "game/rendering/shading/RotateToRenderingCamera.h"

#include "engine/render/Drawable.h"
#include "engine/render/camera/Camera.h"

namespace game {

DESCRIBE(RotateToRenderingCamera) {
    BASE(Component);
}

void RotateToRenderingCamera::OnCreate() {
    if (const Ref<Drawable> drawable = Get<Drawable>()) {
        drawable->WatchVisibility();
        drawable->aboutToRender.Subscribe(this, &RotateToRenderingCamera::TurnTo);
    }
}

void RotateToRenderingCamera::TurnTo(Camera& camera) {
    if (!IsEnabled())
        return;
    Object& object = GetObject();
    const Vec3 toCamera = camera.GetObject().Position() - object.Position(), angles = object.Euler();
    // Only the angle about y changes. A camera straight along +z gives atan2 = 0, and the added
    // 180 points the -z side at it.
    object.SetRotation(FromEuler({angles.x, std::atan2(toCamera.x, toCamera.z) / k_DegreesToRadians + 180, angles.z}));
}

} // namespace game
