// What a thing sounds like when it is knocked, broken or scraped. Its source is enabled only while it sounds.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class DestructionAudioController : public Component {
    DESCRIBED(DestructionAudioController)

    void PlayCollisionImpactSound(float volume) { PlayFrom(ImpactSounds, volume); }
    void PlayCollisionDestructionSound(float volume) { PlayFrom(DestructionSounds, volume); }
    // Both together. Clips that are given stand in for those of DestructionSounds.
    void PlayImpactAndDestructionSound(float volume, const SoundClips& destructionClips);

    // The truck plays it, with this source's settings, for as long as the calls keep coming.
    void PlayScrape(const Collision& collision);
    void StopScrape();

    void RemoteDisableAudioSource(float wait) {
        CallLater(wait, {this, &DestructionAudioController::DisableAudioSource});
    }
    void StopCoroutines() { CancelDelayedCalls(); }

    float basePitch = 1;
    AudioClipsWithVolume ImpactSounds, DestructionSounds, ScrapeSounds;

private:
    void PlayFrom(const AudioClipsWithVolume& sound, float volume);
    Ref<SoundSource> PrepareSource();
    void DisableAudioSource();
};

} // namespace game
