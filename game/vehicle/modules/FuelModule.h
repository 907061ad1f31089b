// A tank that the running engine empties.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class EngineComponent;

class FuelModule final : public VehicleComponent {
    DESCRIBED(FuelModule)

    bool HasFuel() const { return !IsActive() || amount > 0; }
    float FuelPercentage() const { return Clamp01(amount / capacity); } // 0..1
    float ConsumptionLitersPerSecond() const { return consumptionPerHour / 3600; }
    float ConsumptionLitersPer100Kilometers() const { return consumptionLPer100km; }
    // Zero stands for "nothing is being used" here, as it does in ConsumptionMPG, and avoids a
    // division by zero. 5 l/100 km gives 20 km per litre.
    float ConsumptionKilometersPerLiter() const { return consumptionLPer100km == 0 ? 0 : 100 / consumptionLPer100km; }
    float ConsumptionMPG() const { return consumptionLPer100km == 0 ? 0 : 282.5f / consumptionLPer100km; }

    void VC_FixedUpdate() override;
    bool VC_Enable(bool calledByParent) override;

    float amount = 50, capacity = 50; // litres
    // The share taken off the consumption: at 1 the engine burns nothing.
    float efficiency = 0.45f;
    // Takes the place of the engine's load whenever that is lower.
    float idleConsumption = 0.1f; // share of the most
    float consumptionMultiplier = 1;
    WiredEvent<> onOutOfFuel;

    // Overwritten in each step in which the engine runs, so a value set from outside doesn't last.
    float maxConsumptionPerHour = 20; // litres; follows the engine's power

private:
    void Burn(EngineComponent& engine);

    // Both are zero while the engine is off.
    float consumptionPerHour = 0, consumptionLPer100km = 0;
    // The level after the previous step, needed to notice the moment of running dry.
    float _prevAmount = 0;
};

class FuelModuleWrapper final : public ModuleWrapperOf<FuelModule> {
    DESCRIBED(FuelModuleWrapper)
};

} // namespace game
