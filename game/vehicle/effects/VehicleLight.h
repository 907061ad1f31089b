// Light sources that are switched together, such as all brake lights.
#pragma once

#include "game/vehicle/effects/LightSource.h"

namespace game {

class VehicleLight {
    DESCRIBED(VehicleLight)

    void TurnOn();
    void TurnOff();
    void Toggle() { SetState(!isOn); }
    void SetState(bool state) { state ? TurnOn() : TurnOff(); }
    bool On() const { return isOn; }

    std::vector<LightSource> lightSources;
    bool isOn = false;
};

} // namespace game
