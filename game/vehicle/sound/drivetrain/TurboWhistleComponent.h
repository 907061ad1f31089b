// The whistle of the charger, which rises with its boost.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class TurboWhistleComponent : public SoundComponent {
    DESCRIBED(TurboWhistleComponent)

    TurboWhistleComponent();

    void VC_Update() override;
    void VC_SetDefaults() override;

    float pitchRange = 0.9f; // at full boost
};

} // namespace game
