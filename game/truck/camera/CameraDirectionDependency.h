// Moves its object between two local poses as the camera changes sides, so that a sign reads from both.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom;

class CameraDirectionDependency final : public Component {
    DESCRIBED(CameraDirectionDependency)

    // For authors. The first also takes a camera that isn't active.
    void RepositionNow();
    void CopyCurrentAsForward();
    void CopyCurrentAsBackward();

    void OnFirstFrame() override { OnLateFrame(); }
    void OnLateFrame() override;

    Vec3 PositionIfForward{0}, PositionIfBackward{0};
    Vec3 RotationIfForward{0}, RotationIfBackward{0}; // Euler angles

private:
    void PoseFor(Ref<CameraZoom> camera);
};

} // namespace game
