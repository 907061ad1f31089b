// What squeaks and rattles have in common: a random clip, a little off pitch, for each kind of jolt.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class BodyNoiseComponent : public SoundComponent {
    DESCRIBED(BodyNoiseComponent)

protected:
    BodyNoiseComponent();

    void PlayForMovement();
    void PlayForBraking();
    void PlayDelayed();
    void PlaySingle(float auxVolume);
    void PlayWhileStarting();

private:
    // Over a bad road there would be one every moment, and nothing nags more. False while the last one is too near.
    bool IsDue();
    void Prepare(float volume);

    float _quietUntil = 0; // game time
};

} // namespace game
