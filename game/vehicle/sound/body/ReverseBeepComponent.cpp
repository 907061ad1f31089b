/*
 * Runs an endless routine while enabled, which checks once a second whether the vehicle is
 * reversing and either plays the beep or stops it.
 */
#include "game/vehicle/sound/body/ReverseBeepComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ReverseBeepComponent) {
    BASE(SoundComponent);
    FIELD(beepOnNegativeVelocity);
    FIELD(beepOnReverseGear);
}

ReverseBeepComponent::ReverseBeepComponent() : SoundComponent({.priority = 160, .defaultClip = "ReverseBeep"}) {}

void ReverseBeepComponent::OnEnabled() {
    // Ends a routine left from an earlier enabling, so that two loops never beep at once.
    _beepCoroutine.Stop();
    _beepCoroutine = StartRoutine(Beep());
}

Routine ReverseBeepComponent::Beep() {
    for (;;) {
        if (IsReversing()) {
            SetVolume(baseVolume);
            Play();
        } else {
            Stop();
        }
        // Reversing is checked only at this pace, so the beep can start or stop up to a second
        // late.
        co_await Seconds{1};
    }
}

bool ReverseBeepComponent::IsReversing() const {
    // Either condition is enough. Rolling back at 0.1 m/s out of reverse gear stays silent, while
    // 0.3 beeps.
    return (beepOnReverseGear && vehicleController->powertrain->transmission.Gear() < 0) ||
           (beepOnNegativeVelocity && vehicleController->LocalForwardVelocity() < -0.2f);
}

} // namespace game
