/*
 * Gives a power factor above or at one that depends on the button, charge, gear and throttle, and
 * uses up the charge as it is asked for. The module also adds its own sound to the vehicle's sound
 * manager.
 */
#include "game/vehicle/modules/NOSModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(NOSModule) {
    BASE(VehicleComponent);
    FIELD(capacity);
    FIELD(charge);
    FIELD(flow);
    FIELD(powerCoefficient);
    FIELD(disableInReverse);
    FIELD(disableOffThrottle);
    FIELD(nosSoundComponent);
    OPERATION(IsUsingNOS);
}

DESCRIBE(NOSModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void NOSModule::VC_Initialize() {
    // Set before the sound is added, so that it knows its module from the start.
    nosSoundComponent.nosModule = this;
    SoundManager& sounds = *vehicleController->soundManager;
    sounds.AddAndOnboardNewComponent(nosSoundComponent);
    if (sounds.IsActive()) // it has already enabled the children that it had
        nosSoundComponent.VC_Enable(true);
    PowerModule::VC_Initialize();
}

bool NOSModule::IsUsingNOS() const {
    if (!IsActive())
        return false;
    const Powertrain& powertrain = *vehicleController->powertrain;
    return vehicleController->input->PrimarySkill() && charge > 0 &&
           !(disableInReverse && powertrain.transmission.Gear() < 0) &&
           (powertrain.engine.ThrottlePosition() >= 0.5f || !disableOffThrottle);
}

// Each call uses up one physics step's worth of charge, so a second call in the same step would
// empty the bottle twice as fast.
float NOSModule::NOSPowerModifier() {
    if (!IsUsingNOS())
        return 1;
    charge = Clamp(charge - flow * vehicleController->fixedDeltaTime, 0, capacity);
    // The step that uses up the last of the charge gives no extra power.
    if (charge <= 0)
        return 1;
    if (ExhaustFlash& flames = vehicleController->effectsManager->exhaustFlash; flames.IsActive())
        flames.Flash(false);
    return powerCoefficient;
}

} // namespace game
