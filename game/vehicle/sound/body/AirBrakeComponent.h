// The hiss of the brakes being released.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AirBrakeComponent : public SoundComponent {
    DESCRIBED(AirBrakeComponent)

    AirBrakeComponent();

    void PlayBrakeHiss();

    void VC_Update() override;

    float minInterval = 4; // s

protected:
    void OnEnabled() override;

private:
    float _timer = 0; // s since the last hiss
};

} // namespace game
