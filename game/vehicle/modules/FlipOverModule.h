// Puts a vehicle that lies still on its side or roof back on its wheels.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

enum class FlipOverType { Gradual, Instant };
DESCRIBE_ENUM(FlipOverType, Gradual, Instant)

enum class FlipOverActivation { Manual, Automatic };
DESCRIBE_ENUM(FlipOverActivation, Manual, Automatic)

class FlipOverModule final : public VehicleComponent {
    DESCRIBED(FlipOverModule)

    void FlipOverInstantly();

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    FlipOverType flipOverType = FlipOverType::Instant;
    FlipOverActivation flipOverActivation = FlipOverActivation::Manual;
    float allowedAngle = 70;                 // degrees from upright
    float maxDetectionSpeed = 0.6f;          // m/s and rad/s
    float timeout = 1;                       // s between two checks
    float instantFlipOverVerticalOffset = 1; // m
    float flipOverDuration = 5;              // s, when gradual
    // While turned gradually. A wall beside it then cannot push it away, and it may be turned into the wall.
    bool holdsPosition = true;

    bool flippedOver = false;

private:
    Routine CheckRepeatedly();
    Routine FlipOverGradually();
    bool LiesStill() const;
    Quat UprightRotation() const;

    RoutineHandle _check, _recovery;
};

class FlipOverModuleWrapper final : public ModuleWrapperOf<FlipOverModule> {
    DESCRIBED(FlipOverModuleWrapper)
};

} // namespace game
