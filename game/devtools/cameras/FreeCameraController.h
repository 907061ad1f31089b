// A camera that is flown with the pad, while the truck is driven by keys.
#pragma once

#include "game/devtools/cameras/DebugCameraController.h"

namespace game {

class FreeCameraController final : public DebugCameraController {
    DESCRIBED(FreeCameraController)

    DebugCameraSlots::Mode Mode() const override { return DebugCameraSlots::Mode::Free; }

    float MoveSpeed = 20; // m/s
    float FastMultiplier = 4;
    float RotateSpeed = 90; // degrees a second

private:
    void OnEnable() override { TakePad(true); }
    void OnDisable() override { TakePad(false); }
    void OnFrame() override;

    static void TakePad(bool isTaken);
    void Turn(Vec2 stick, float dt) const;
    void Move(const Vec3& way, float metres) const;
    std::optional<Vec3> TryGetLookAtPivot() const;
};

} // namespace game
