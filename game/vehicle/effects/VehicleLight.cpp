/*
 * Switches a group of light sources together and then records the result in isOn, the state that
 * Toggle inverts.
 */
#include "game/vehicle/effects/VehicleLight.h"

namespace game {

DESCRIBE(VehicleLight) {
    FIELD(lightSources);
    STATE(isOn);
    OPERATION(TurnOn);
    OPERATION(TurnOff);
}

void VehicleLight::TurnOn() {
    for (LightSource& source : lightSources)
        source.TurnOn();
    isOn = true;
}

void VehicleLight::TurnOff() {
    for (LightSource& source : lightSources)
        source.TurnOff();
    isOn = false;
}

} // namespace game
