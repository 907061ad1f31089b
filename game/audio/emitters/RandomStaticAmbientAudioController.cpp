/*
 * Counts timeSinceLastSpawn up frame by frame; at 0 a random clip plays, and at the end of the
 * wait the count goes back to 0.
 */
#include "game/audio/emitters/RandomStaticAmbientAudioController.h"

#include "engine/core/Random.h"
#include "game/audio/Listening.h"

namespace game {

DESCRIBE(RandomStaticAmbientAudioController) {
    BASE(Component);
    FIELD(audioClips);
    FIELD(spawnPerMinuteRate);
}

void RandomStaticAmbientAudioController::OnCreate() {
    audioSource = Get<SoundSource>();
    timeSinceLastSpawn = Random::Range(0.0f, 60.0f);
    SetEnabled(false);
}

void RandomStaticAmbientAudioController::Switch(bool isOn) {
    SetEnabled(isOn);
    if (audioSource)
        audioSource->SetEnabled(isOn);
}

void RandomStaticAmbientAudioController::OnFrame() {
    if (!audioSource || audioClips.empty() || spawnPerMinuteRate <= 0)
        return;
    const float spawnInterval = 60.0f / float(spawnPerMinuteRate);
    if (timeSinceLastSpawn == 0) {
        PlayClip(*audioSource, PickRandom(audioClips));
        JitterPitch(*audioSource);
        // At a rate of 6 the interval is 10 s: with a short clip, a count that starts at 4 leaves
        // 6 s until the reset.
        timeSinceLastSpawn = Random::Range(0.0f, spawnInterval);
    }
    timeSinceLastSpawn += Clock::FrameTime();
    if (timeSinceLastSpawn >= std::max(LengthOf(audioSource->Clip()) * audioSource->pitch, spawnInterval))
        timeSinceLastSpawn = 0;
}

} // namespace game
