// The cooling fan, which follows the engine speed.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class EngineFanComponent : public SoundComponent {
    DESCRIBED(EngineFanComponent)

    EngineFanComponent();

    void PlayAuxNoise() { Play(0); }
    void StopAuxNoise();
    void SetRandomness(float randomness) { maxRandomness = randomness; }

    void VC_Update() override;

    float basePitch = 1;
    float pitchRange = 0.5f;
    float volumeRange = 1;

    float maxRandomness = 0; // the wobble of the top engine layer

protected:
    void OnEnabled() override;
};

} // namespace game
