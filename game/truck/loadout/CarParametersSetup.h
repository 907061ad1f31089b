// The driving parameters that a set of parts adds up to. Without parts they are those of the bare truck.
#pragma once

#include "game/Game.h"

namespace game {

class BaseCarSettings;

class CarParametersSetup {
    DESCRIBED(CarParametersSetup)

    CarParametersSetup() = default;
    explicit CarParametersSetup(std::span<const Ref<BaseCarSettings>> settingsSetup); // entries may be none

    float EngineHorsePower() const { return m_EngineHorsePower; }
    float PowerReductionSpeedStart() const { return m_PowerReductionSpeedStart; } // m/s
    float PowerReductionSpeedEnd() const { return m_PowerReductionSpeedEnd; }
    float PowerReductionValue() const { return m_PowerReductionValue; }
    // The share of the engine's power that is left at that speed in m/s.
    float PowerShareAt(float speed) const;

    float TireGrip() const { return m_TireGrip; }
    float SuspensionLevel() const { return m_SuspensionLevel; }
    float SuspensionHeight() const { return m_SuspensionHeight; }
    float BrakingPower() const { return m_BrakingPower; }
    float WheelTurningAngle() const { return m_WheelTurningAngle; }
    float WeightModifier() const { return m_WeightModifier; }
    float Mass() const { return 1800 * m_WeightModifier; } // kg
    float WheelSlipModifier() const { return m_WheelSlipModifier; }
    float OverallLevel() const { return m_OverallLevel; } // the mean quality of all slots but the paint

    float ForceFromCargoModifier() const { return m_ForceFromCargoModifier; }
    float CargoProtection() const { return m_CargoProtection; } // -3..1
    float CargoImpactMultiplier() const;                        // 0.1..4, on the damage that knocks do to packages

private:
    void Combine(const BaseCarSettings& part);

    float m_EngineHorsePower = 108;
    float m_PowerReductionSpeedStart = 0, m_PowerReductionSpeedEnd = 0;
    float m_TireGrip = 1, m_SuspensionLevel = 1, m_SuspensionHeight = 1, m_BrakingPower = 1, m_WheelTurningAngle = 1;
    float m_WeightModifier = 1, m_WheelSlipModifier = 1, m_PowerReductionValue = 1;
    float m_OverallLevel = 0, m_ForceFromCargoModifier = 0, m_CargoProtection = 0;
};

} // namespace game
