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
    void Prepare(float volume);
};

} // namespace game
