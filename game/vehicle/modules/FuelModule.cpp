/*
 * In each physics step a running engine burns fuel according to its load, and when the tank
 * reaches zero the engine is stopped and an event raised.
 */
#include "game/vehicle/modules/FuelModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(FuelModule) {
    BASE(VehicleComponent);
    FIELD(amount);
    FIELD(capacity);
    FIELD(efficiency);
    FIELD(idleConsumption);
    FIELD(consumptionMultiplier);
    FIELD(onOutOfFuel);
    OPERATION(HasFuel);
    OPERATION(ConsumptionLitersPer100Kilometers);
}

DESCRIBE(FuelModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

bool FuelModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    _prevAmount = amount;
    return true;
}

void FuelModule::VC_FixedUpdate() {
    if (EngineComponent& engine = vehicleController->powertrain->engine; engine.IsRunning())
        Burn(engine);
    else
        consumptionPerHour = consumptionLPer100km = 0;
    // Raised only on the step in which the tank runs dry. VC_Enable sets _prevAmount, so starting
    // with an empty tank raises nothing.
    if (amount == 0 && _prevAmount > 0)
        onOutOfFuel.Raise();
    _prevAmount = amount;
}

void FuelModule::Burn(EngineComponent& engine) {
    maxConsumptionPerHour = engine.maxPower / 10 * Clamp01(1 - efficiency);
    const float load = engine.maxPower > 0 ? engine.generatedPower / engine.maxPower : 0;
    // The idle share is the least load that counts. With a maxPower of 100, efficiency 0.45 and
    // half load, this is 10 * 0.55 * 0.5 = 2.75 litres an hour, or 5 l/100 km at 55 km/h.
    consumptionPerHour = consumptionMultiplier * maxConsumptionPerHour * std::max(load, idleConsumption);
    amount = Clamp(amount - ConsumptionLitersPerSecond() * vehicleController->fixedDeltaTime, 0, capacity);
    if (amount == 0)
        engine.StopEngine();

    const float kmh = vehicleController->Speed() * k_KmhPerMetrePerSecond;
    consumptionLPer100km = kmh == 0 ? 0 : Clamp(100 * consumptionPerHour / kmh, 0, 99.9f);
}

} // namespace game
