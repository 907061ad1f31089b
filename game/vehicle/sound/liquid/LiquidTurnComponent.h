// The swirl of weaving through water.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class LiquidTurnComponent : public SoundComponent {
    DESCRIBED(LiquidTurnComponent)

    LiquidTurnComponent();

    // The values index both clip lists, so each holds the slight clip first and the hard one
    // second.
    enum Intensity { k_Slight, k_Hard };

    void PlayTurn(int intensity);
    void StopTurn();
    void UpdateVolume();

    void VC_Update() override;

    SoundClips waterTurnShallowClips, waterTurnMediumClips; // by intensity

    bool weavingSlightly = false, weavingHard = false;
    // Set while StopTurn's fade owns the volume.
    bool stoppingTurn = false;

protected:
    void OnEnabled() override;
};

} // namespace game
