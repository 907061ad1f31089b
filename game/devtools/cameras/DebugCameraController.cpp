/*
 * Brings the camera to a saved slot in a fixed order: the world pose first, then the subclass's
 * FollowFrom, which may read that pose, then the lens.
 */
#include "game/devtools/cameras/DebugCameraController.h"

#include "engine/render/camera/Camera.h"

namespace game {

DESCRIBE(DebugCameraController) {
    BASE(Component);
    OPERATION(Mode);
}

void DebugCameraController::ApplySlot(const DebugCameraSlots::Slot& slot) {
    GetObject().SetPose(slot.Position, glm::normalize(slot.Rotation));
    FollowFrom(slot);
    DebugCameraSlots::ApplyLens(GetCamera(), slot);
}

Camera& DebugCameraController::GetCamera() const {
    return *Get<Camera>();
}

} // namespace game
