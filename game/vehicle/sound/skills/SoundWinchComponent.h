// The winch: launching its hook, winding, and letting go.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SoundWinchComponent : public SoundComponent {
    DESCRIBED(SoundWinchComponent)

    SoundWinchComponent();

    void PlayWinch();
    void StopWinch();
    void PlayLatch() { PlayOnce(PickRandom(latchClips), 1); }

    SoundClips windingClips; // the first is the loop
    SoundClips latchClips, hardLunchClips, releaseClips;

    bool isActive = false; // it is winding
};

} // namespace game
