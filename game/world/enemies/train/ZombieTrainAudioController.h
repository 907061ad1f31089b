// The sounds of the train boss, for its events to be wired to.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class ZombieTrainAudioController final : public Component {
    DESCRIBED(ZombieTrainAudioController)

    void PlaySpawn() const;
    void PlayEngine(int rpmLevel) const;                                // 0 low, 1 medium, 2 high
    void ChangeEngineLayer(int rpmLevel) { newEngineLayer = rpmLevel; } // in the next frame
    void SetEngineLayer(int rpmLevel) const {}
    void PlayHorn() const;
    void PlayScared() const;
    void PlayEscape() const {}
    void PlayRailScrape() const;
    void PlayOffRail();
    void PlayGravelSurface();
    void StopSurface(int surfaceID); // 1 is gravel, which has a sound for its end
    // Leaves the train, fades out and goes.
    void ReparentAudioController();

    void OnFirstFrame() override;

    Ref<SoundSource> engineAudioSource, hornAudioSource, surfaceAudioSource;
    SoundClips spawnClips, scaredHornClips, railScrapes;
    Ref<SoundClip> engineLowRpmClip, engineMediumRpmClip, engineHighRpmClip, hornClip;
    Ref<SoundClip> offRailClip, gravelStartClip, gravelClip, gravelEndClip;

    Ref<SoundMixer> outputMixerCopy;
    std::vector<std::string> exposedParameters{"lowPassCuttoff", "attenuation"};
    bool UseRealtimeFade = false;

private:
    void OnFrame() override;
    Routine PlayAfterDelay(Ref<SoundSource> source, float delay);

    int newEngineLayer = 0, curEngineLayer = 0;
    RoutineHandle m_GravelStart;
};

} // namespace game
