// A camera that is bolted to the truck.
#pragma once

#include "game/devtools/cameras/DebugCameraController.h"

namespace game {

// SetTarget or a slot fixes the offset and rotation, and OnLateFrame applies them to wherever the
// target then is.
class CarFollowCameraController final : public DebugCameraController {
    DESCRIBED(CarFollowCameraController)

    DebugCameraSlots::Mode Mode() const override { return DebugCameraSlots::Mode::CarFollow; }
    void SetTarget(Ref<Object> target) override;

private:
    void FollowFrom(const DebugCameraSlots::Slot& slot) override;
    // Unscaled time, so that the zoom doesn't slow down with the game's clock.
    void OnFrame() override { DebugCameraSlots::HandleFovInput(GetCamera(), Clock::UnscaledFrameTime()); }
    void OnLateFrame() override;

    Ref<Object> Target;
    // Both are in the space of Target.
    Vec3 m_LocalOffset{0};
    Quat m_LocalRotation{1, 0, 0, 0};
};

} // namespace game
