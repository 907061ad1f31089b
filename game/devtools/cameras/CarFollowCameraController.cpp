/*
 * Holds the camera at a fixed pose in the target's space, and turns it back into a world pose each
 * late frame.
 */
#include "game/devtools/cameras/CarFollowCameraController.h"

namespace game {

DESCRIBE(CarFollowCameraController) {
    BASE(DebugCameraController);
}

void CarFollowCameraController::SetTarget(Ref<Object> target) {
    Target = target;
    m_LocalOffset = target->PointToLocal(GetObject().Position());
    // The inverse undoes the target's rotation, so OnLateFrame's product gives the present
    // rotation again.
    m_LocalRotation = Inverse(target->Rotation()) * GetObject().Rotation();
}

void CarFollowCameraController::FollowFrom(const DebugCameraSlots::Slot& slot) {
    // A slot without a local pose keeps the camera where it is now, measured anew against the
    // target.
    if (slot.HasLocal) {
        m_LocalOffset = slot.LocalOffset;
        m_LocalRotation = glm::normalize(slot.LocalRotation);
    } else if (Target) {
        SetTarget(Target);
    }
    OnLateFrame();
}

void CarFollowCameraController::OnLateFrame() {
    if (Target)
        GetObject().SetPose(Target->PointToWorld(m_LocalOffset), Target->Rotation() * m_LocalRotation);
}

} // namespace game
