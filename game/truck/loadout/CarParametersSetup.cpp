/*
 * Folds a set of parts into one set of driving parameters. The constructor passes each fitted part
 * to Combine, which adds powers, speeds and cargo values to the bare truck's and multiplies the
 * factors. The order of the parts therefore does not matter.
 */
#include "game/truck/loadout/CarParametersSetup.h"

#include "game/truck/parts/BodyColorSettings.h"

namespace game {

DESCRIBE(CarParametersSetup) {
    OPERATION(EngineHorsePower);
    OPERATION(TireGrip);
    OPERATION(SuspensionLevel);
    OPERATION(SuspensionHeight);
    OPERATION(BrakingPower);
    OPERATION(WheelTurningAngle);
    OPERATION(WeightModifier);
    OPERATION(OverallLevel);
    OPERATION(CargoImpactMultiplier);
}

CarParametersSetup::CarParametersSetup(std::span<const Ref<BaseCarSettings>> settingsSetup) {
    float quality = 0;
    auto ratedSlots = std::ssize(settingsSetup);
    for (const Ref<BaseCarSettings>& part : settingsSetup) {
        if (!part)
            continue;
        Combine(*part);
        if (part.As<BodyColorSettings>())
            --ratedSlots;
        else
            quality += part->Quality();
    }
    m_CargoProtection = Clamp(m_CargoProtection, -3, 1);
    // Empty slots stay in the divisor and pull the mean down, while a fitted paint is taken out of
    // it. Eight entries with a paint and a quality sum of 14 give 14 / 7 = 2.
    m_OverallLevel = ratedSlots > 1 ? quality / float(ratedSlots) : quality;
}

void CarParametersSetup::Combine(const BaseCarSettings& part) {
    m_EngineHorsePower += part.EngineHorsePower;
    m_PowerReductionSpeedStart += part.PowerReductionSpeedStart;
    m_PowerReductionSpeedEnd += part.PowerReductionSpeedEnd;
    m_ForceFromCargoModifier += part.ForceFromCargoModifier;
    m_CargoProtection += part.CargoProtection;
    m_TireGrip *= part.TireGrip;
    m_SuspensionLevel *= part.SuspensionLevel;
    m_SuspensionHeight *= part.SuspensionHeight;
    m_BrakingPower *= part.BrakingPower;
    m_WheelTurningAngle *= part.WheelTurningAngle;
    m_WeightModifier *= part.WeightModifier;
    m_WheelSlipModifier *= part.WheelSkidsModifier;
    m_PowerReductionValue *= part.EngineSpeedPowerReduction;
}

float CarParametersSetup::PowerShareAt(float speed) const {
    // Equal ends leave no span to interpolate over, so the power drops in one step. Otherwise,
    // from 20 to 40 m/s with a value of 0.6, a speed of 30 leaves 0.8.
    if (m_PowerReductionSpeedEnd == m_PowerReductionSpeedStart)
        return speed <= m_PowerReductionSpeedStart ? 1 : m_PowerReductionValue;
    return Lerp(1.0f, m_PowerReductionValue, InverseLerp(m_PowerReductionSpeedStart, m_PowerReductionSpeedEnd, speed));
}

float CarParametersSetup::CargoImpactMultiplier() const {
    // Protection 1 still lets 0.1 of the damage through, 0.5 gives 0.55, and -3 gives 4.
    return 1 - (m_CargoProtection >= 0 ? 0.9f : 1) * m_CargoProtection;
}

} // namespace game
