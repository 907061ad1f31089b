// The ratchet of the handbrake: once for each pull.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class HandbrakeComponent : public SoundComponent {
    DESCRIBED(HandbrakeComponent)

    HandbrakeComponent();

    // Every frame, with whether the truck holds the handbrake locked.
    void HandbrakeCheck(bool handbrakeLocked);
    void PlayHandbrake();

    SoundClips handbrakeClips; // the first is played

    bool handbrakeActive = false;
};

} // namespace game
