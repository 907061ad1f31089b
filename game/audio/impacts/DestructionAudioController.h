// What a thing sounds like when it is knocked, broken or scraped. Not built yet: it is silent.
#pragma once

#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class DestructionAudioController : public Component {
public:
    void PlayCollisionImpactSound(float volume) {}
    void PlayCollisionDestructionSound(float volume) {}
    void PlayScrape(const Collision& collision) {}
    void StopScrape() {}

    float basePitch = 1;
    AudioClipsWithVolume ImpactSounds, DestructionSounds, ScrapeSounds;
};

} // namespace game
