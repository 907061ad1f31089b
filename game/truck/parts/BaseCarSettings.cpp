/*
 * Describes the fields of the driving parts and checks the values that must not reach zero. The
 * derived kinds share the fields of BaseCarSettings, and only the engine adds one of its own.
 */
#include "game/truck/parts/BaseCarSettings.h"

#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(BaseCarSettings) {
    BASE(ScriptableCarObject);
    FIELD(EngineHorsePower);
    FIELD(PowerReductionSpeedStart);
    FIELD(PowerReductionSpeedEnd);
    FIELD(ForceFromCargoModifier);
    FIELD(CargoProtection);
    FIELD(EngineSpeedPowerReduction);
    FIELD(TireGrip);
    FIELD(SuspensionLevel);
    FIELD(SuspensionHeight);
    FIELD(BrakingPower);
    FIELD(WheelTurningAngle);
    FIELD(WeightModifier);
    FIELD(WheelSkidsModifier);
}

DESCRIBE(EngineSettings) {
    BASE(BaseCarSettings);
    FIELD(LevelForBoost);
}

DESCRIBE(BrakeSettings) {
    BASE(BaseCarSettings);
}

DESCRIBE(HandlingSettings) {
    BASE(BaseCarSettings);
}

DESCRIBE(TurningSettings) {
    BASE(BaseCarSettings);
}

DESCRIBE(WeightSettings) {
    BASE(BaseCarSettings);
}

// SuspensionLevel is a divisor, so 0 would have no usable result, and a WeightModifier of 0 would
// cancel the whole product of weights.
void BaseCarSettings::Validate(Validation& validation) {
    if (SuspensionLevel <= 0 || WeightModifier <= 0)
        validation.Error("the part {} needs a SuspensionLevel and a WeightModifier above 0", Name());
}

} // namespace game
