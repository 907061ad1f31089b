// The tick of the blinker relay.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class BlinkerComponent : public SoundComponent {
    DESCRIBED(BlinkerComponent)

    BlinkerComponent();

    enum ClipIndex { k_On, k_Off };

    void PlayBlinkerOn();
    void PlayBlinkerOff();

    void VC_SetDefaults() override;

protected:
    void OnEnabled() override;
};

} // namespace game
