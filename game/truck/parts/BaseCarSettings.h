// A part that changes how the truck drives. Every value starts neutral, so a part changes only what is authored on it.
#pragma once

#include "game/truck/parts/ScriptableCarObject.h"

namespace game {

class BaseCarSettings : public ScriptableCarObject {
    DESCRIBED(BaseCarSettings)

    // Added up over all fitted parts.
    float EngineHorsePower = 0;
    float PowerReductionSpeedStart = 0, PowerReductionSpeedEnd = 0; // m/s
    float ForceFromCargoModifier = 0;
    float CargoProtection = 0;

    // Multiplied.
    float EngineSpeedPowerReduction = 1; // the share of the power that is left at PowerReductionSpeedEnd
    float TireGrip = 1;
    float SuspensionLevel = 1; // divides the dampers' rates
    float SuspensionHeight = 1;
    float BrakingPower = 1;
    float WheelTurningAngle = 1;
    float WeightModifier = 1;
    float WheelSkidsModifier = 1;

    void Validate(Validation& validation) override;
};

class EngineSettings final : public BaseCarSettings {
    DESCRIBED(EngineSettings)
    int LevelForBoost = 1; // 1..4
};

class BrakeSettings final : public BaseCarSettings {
    DESCRIBED(BrakeSettings)
};

// A suspension.
class HandlingSettings final : public BaseCarSettings {
    DESCRIBED(HandlingSettings)
};

// A steering.
class TurningSettings final : public BaseCarSettings {
    DESCRIBED(TurningSettings)
};

// A body.
class WeightSettings final : public BaseCarSettings {
    DESCRIBED(WeightSettings)
};

} // namespace game
