// The click of the light switch.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class HeadlightComponent : public SoundComponent {
    DESCRIBED(HeadlightComponent)

    HeadlightComponent();

    enum ClipIndex { k_On, k_Off };

    void PlayHeadlightOn();
    void PlayHeadlightOff();

    void VC_SetDefaults() override;

protected:
    void OnEnabled() override;
};

} // namespace game
