// A camera that keeps its distance and direction from the truck, whichever way that turns.
#pragma once

#include "game/devtools/cameras/DebugCameraController.h"

namespace game {

class RawFollowCameraController final : public DebugCameraController {
    DESCRIBED(RawFollowCameraController)

    DebugCameraSlots::Mode Mode() const override { return DebugCameraSlots::Mode::RawFollow; }
    void SetTarget(Ref<Object> target) override;

private:
    void FollowFrom(const DebugCameraSlots::Slot& slot) override;
    void OnFrame() override { DebugCameraSlots::HandleFovInput(GetCamera(), Clock::UnscaledFrameTime()); }
    void OnLateFrame() override;

    Ref<Object> Target;
    Vec3 m_Offset{0};
};

} // namespace game
