/*
 * Starts a rumble at a random place in its clip and moves its volume in three steps, up on start
 * and down on stop. Both fades are routines that scale their steps by the volume noted in
 * OnCreate. The fade out ends by switching off the source and the object, which must be active
 * again before the next start.
 */
#include "game/audio/objects/EarthquakeAudioController.h"

#include "engine/core/Random.h"
#include "game/audio/Listening.h"

namespace game {

DESCRIBE(EarthquakeAudioController) {
    BASE(Component);
    FIELD(audioSource);
    OPERATION(PlayEarthquake);
    OPERATION(StopEarthquake);
}

namespace {

constexpr float k_Delay = 0.3f, k_Interval = 0.1f; // s
constexpr int k_Steps = 3;

} // namespace

// The volume has to be noted before the first fade, which overwrites it.
void EarthquakeAudioController::OnCreate() {
    if (!audioSource)
        audioSource = Get<SoundSource>();
    if (audioSource)
        baseVolume = audioSource->volume;
}

void EarthquakeAudioController::PlayEarthquake() {
    // A fade left from before would go on changing the volume, and a fade out would switch the
    // object off under the new rumble.
    StopAllRoutines();
    if (!audioSource || !GetObject().IsActive())
        return;
    audioSource->SetEnabled(true);
    audioSource->volume = 0;
    audioSource->SetTime(Random::Range(0.0f, LengthOf(audioSource->Clip())));
    audioSource->Play();
    StartRoutine(FadeIn());
}

void EarthquakeAudioController::StopEarthquake() {
    if (audioSource && GetObject().IsActive())
        StartRoutine(FadeOut());
}

// A base volume of 0.9 gives 0.3 after 0.3 s, 0.6 after 0.4 s and 0.9 after 0.5 s.
Routine EarthquakeAudioController::FadeIn() {
    for (int step = 0; step < k_Steps; ++step) {
        co_await UnscaledSeconds{step == 0 ? k_Delay : k_Interval};
        audioSource->volume += baseVolume / k_Steps;
    }
}

Routine EarthquakeAudioController::FadeOut() {
    co_await UnscaledSeconds{k_Delay};
    // Thirds do not add up exactly in floating point; the small threshold keeps a tiny remainder
    // from costing one more step.
    while ((audioSource->volume -= baseVolume / k_Steps) > 1e-4f)
        co_await UnscaledSeconds{k_Interval};
    audioSource->volume = 0;
    audioSource->SetEnabled(false);
    GetObject().SetActive(false);
}

} // namespace game
