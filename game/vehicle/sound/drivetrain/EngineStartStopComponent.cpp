/*
 * Plays the starter, the engine catching and the engine stopping as the engine's events arrive, on
 * trucks that are no enemies. PlayStarter raises isStarterPlaying; VC_Update then watches the
 * engine until the attempt is over, stops the starter's loop and lowers the flag.
 */
#include "game/vehicle/sound/drivetrain/EngineStartStopComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(EngineStartStopComponent) {
    BASE(SoundComponent);
    STATE(isStarterPlaying);
}

EngineStartStopComponent::EngineStartStopComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 1,
                      .loop = true,
                      .clipsNeeded = 4,
                      .defaultVolume = 0.2f,
                      .defaultClip = "EngineStart"}) {}

void EngineStartStopComponent::OnEnabled() {
    if (Hub().isEnemy)
        return;
    Listen(Engine().onStartAttempt, &EngineStartStopComponent::PlayStarter);
    Listen(Engine().onStart, &EngineStartStopComponent::PlayStarting);
    Listen(Engine().onStop, &EngineStartStopComponent::PlayStopping);
}

void EngineStartStopComponent::PlayStarter() {
    isStarterPlaying = true;
    SetVolume(baseVolume);
    Play(k_StarterStart);
    // A start clip of 1 s gives 0.8 here, so the loop comes in 0.2 s before that clip runs out and
    // leaves no gap.
    StartRoutine(PlayForDurationCoroutine(k_StarterLoop, 0, GetClipLength(k_StarterStart) - 0.2f, "starterloop"));
}

void EngineStartStopComponent::PlayStarting() {
    SetVolume(baseVolume + 0.2f);
    StartRoutine(PlayForDurationCoroutine(k_Catching, GetClipLength(k_Catching) - 0.05f, 0));
}

void EngineStartStopComponent::PlayStopping() {
    SetVolume(baseVolume);
    StartRoutine(PlayForDurationCoroutine(k_Stopping, GetClipLength(k_Stopping), 0));
}

void EngineStartStopComponent::VC_Update() {
    // With the flag down, VC_Update leaves the volume alone, so the stopping clip keeps the one it
    // was given.
    if (!isStarterPlaying || Engine().IsStartAttempt || Hub().isEnemy)
        return;
    Stop(k_StarterLoop);
    isStarterPlaying = false;
    SetVolume(baseVolume);
}

} // namespace game
