/*
 * Keeps the camera at a fixed world-axis offset from its target by setting the position in each
 * late frame, and leaves the rotation alone. SetTarget needs a target that isn't null.
 */
#include "game/devtools/cameras/RawFollowCameraController.h"

namespace game {

DESCRIBE(RawFollowCameraController) {
    BASE(DebugCameraController);
}

void RawFollowCameraController::SetTarget(Ref<Object> target) {
    Target = target;
    m_Offset = GetObject().Position() - target->Position();
}

void RawFollowCameraController::FollowFrom(const DebugCameraSlots::Slot& slot) {
    if (Target)
        m_Offset = slot.HasOffset ? slot.Offset : slot.Position - Target->Position();
    // Applied at once, so a restored place doesn't wait for the next late frame.
    OnLateFrame();
}

void RawFollowCameraController::OnLateFrame() {
    if (Target)
        GetObject().SetPosition(Target->Position() + m_Offset);
}

} // namespace game
