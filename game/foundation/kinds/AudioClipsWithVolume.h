// One named sound: its variants, and how loud they are played.
#pragma once

#include "game/Game.h"

namespace engine {
class SoundClip;
}

namespace game {

struct AudioClipsWithVolume {
    DESCRIBED(AudioClipsWithVolume)
    float Volume = 1;
    std::vector<Ref<SoundClip>> Clips;
};

} // namespace game
