// The squeaks of the body.
#pragma once

#include "game/vehicle/sound/body/BodyNoiseComponent.h"

namespace game {

class SqueakComponent : public BodyNoiseComponent {
    DESCRIBED(SqueakComponent)

    void PlayCarBodySqueakSound() { PlayForMovement(); }
    // Louder and longer than the squeak for movement, which has half the volume.
    void PlaySqueakSoundOnBrake() { PlayForBraking(); }
    void PlayDelayedSqueakSound() { PlayDelayed(); }
    // auxVolume is passed on with the shot, on top of the baseVolume already set on the source.
    void PlaySqueakSound(float auxVolume) { PlaySingle(auxVolume); }
    void PlaySqueaksInLoop() { PlayWhileStarting(); }

protected:
    void OnEnabled() override;
};

} // namespace game
