/*
 * Blends an object's local pose between two authored ones in each late frame, by the active
 * camera's facing angle. The copy operations record the current local pose as either end, and
 * RepositionNow shows the result at once.
 */
#include "game/truck/camera/CameraDirectionDependency.h"

#include "engine/scene/World.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(CameraDirectionDependency) {
    BASE(Component);
    FIELD(PositionIfForward);
    FIELD(PositionIfBackward);
    FIELD(RotationIfForward);
    FIELD(RotationIfBackward);
    OPERATION(RepositionNow);
    OPERATION(CopyCurrentAsForward);
    OPERATION(CopyCurrentAsBackward);
}

void CameraDirectionDependency::RepositionNow() {
    const Ref<CameraZoom> active = CameraZoom::ActiveInstance();
    PoseFor(active ? active : World::FindFirst<CameraZoom>(Search::IncludeInactive));
}

void CameraDirectionDependency::CopyCurrentAsForward() {
    PositionIfForward = GetObject().LocalPosition();
    RotationIfForward = GetObject().LocalEuler();
}

void CameraDirectionDependency::CopyCurrentAsBackward() {
    PositionIfBackward = GetObject().LocalPosition();
    RotationIfBackward = GetObject().LocalEuler();
}

void CameraDirectionDependency::OnLateFrame() {
    PoseFor(CameraZoom::ActiveInstance());
}

void CameraDirectionDependency::PoseFor(Ref<CameraZoom> camera) {
    if (!camera)
        return;
    // At 0 the object has the forward pose, at 1 the backward one; 0.25 puts it a quarter of the
    // way.
    const float side = camera->NormalizedFacingAngle();
    // Angles become quaternions before the blend, so the rotation turns as a whole and not angle
    // by angle.
    GetObject().SetLocalPose(Lerp(PositionIfForward, PositionIfBackward, side),
                             Nlerp(FromEuler(RotationIfForward), FromEuler(RotationIfBackward), side));
}

} // namespace game
