// What one kind of country sounds like: its bed, and what calls from around.
#pragma once

#include "engine/sound/SoundClip.h"
#include "game/Game.h"

namespace game {

class AmbientSettings : public Asset {
    DESCRIBED(AmbientSettings)

    struct ListWrapper {
        DESCRIBED(ListWrapper)

        Ref<SoundClip> clip;
        float volume = 1, pitch = 1;
        bool spawn2d = false; // flat, from nowhere
    };

    float baseVolume = 1;                                // of all of it
    float ambientVolume = 1, ambientSpawnableVolume = 1; // of the bed when it starts; of the one-shots
    Ref<SoundClip> ambientClip, ambient2dFallbackClip;

    std::vector<ListWrapper> ambientSpawnableClips; // each plays once before any plays again
    float spawnRate = 5;                            // s between two, at least
    float spawnRateRandomization = 2;               // and up to so many times that again
    float spawnDistance = 50;                       // m from the truck

    std::vector<ListWrapper> ambientSpawnableLoopClips; // one plays at a time
    float spawnLoopableDistance = 100;
};

} // namespace game
