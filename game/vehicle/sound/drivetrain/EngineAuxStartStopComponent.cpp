/*
 * Plays the starter when a start is attempted, then watches each frame for the attempt to end and
 * plays a second clip if the engine did not catch. isStarterPlaying links the two steps.
 */
#include "game/vehicle/sound/drivetrain/EngineAuxStartStopComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(EngineAuxStartStopComponent) {
    BASE(SoundComponent);
    STATE(isStarterPlaying);
}

EngineAuxStartStopComponent::EngineAuxStartStopComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 1,
                      .clipsNeeded = 2,
                      .defaultVolume = 0.2f,
                      .defaultClip = "EngineStart"}) {}

void EngineAuxStartStopComponent::OnEnabled() {
    Listen(Engine().onStartAttempt, &EngineAuxStartStopComponent::SetStarterGate);
}

void EngineAuxStartStopComponent::SetStarterGate() {
    isStarterPlaying = true;
    // The starter is half as loud as the failed start: with a baseVolume of 0.2, 0.1 against 0.2.
    SetVolume(0.5f * baseVolume);
    Play(k_Starter);
}

void EngineAuxStartStopComponent::VC_Update() {
    // Waits while the attempt is still under way, because its outcome is not known until then.
    if (!isStarterPlaying || Engine().IsStartAttempt)
        return;
    // Cleared before the outcome is judged, so each attempt is judged once and the clip cannot
    // repeat every frame.
    isStarterPlaying = false;
    // After a good attempt the starter turns the engine for a moment before it counts as running.
    if (!Engine().IsRunning() && !Engine().starterActive) {
        SetVolume(baseVolume);
        Play(k_FailedStart);
    }
}

} // namespace game
