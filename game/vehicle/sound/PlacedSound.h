// A sound that belongs to a place: a scene object of its own, which goes when its clip is over.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

struct PlacedSound {
    // The source may still be adjusted. A loop's object lives until the caller destroys it.
    Ref<SoundSource> Play() const;

    std::string name;
    Ref<SoundClip> clip;
    SoundBus group;
    Vec3 position;
    float volume = 1;
    float pitch = 1;
    bool isLoop = false;
};

} // namespace game
