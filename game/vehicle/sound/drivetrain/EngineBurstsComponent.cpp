/*
 * Plays growls in two separate ways. On a truck that is no enemy, the engine's start and throttle
 * events start burst routines, and VC_Update only keeps the ThrottleDelay they use up to date. An
 * enemy listens to no events: VC_Update counts time and plays a random clip.
 */
#include "game/vehicle/sound/drivetrain/EngineBurstsComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(EngineBurstsComponent) {
    BASE(SoundComponent);
    FIELD(firstThrottleDelay);
    FIELD(minimumTimeBetweenBursts);
}

EngineBurstsComponent::EngineBurstsComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 50,
                      .defaultVolume = 0.2f,
                      .defaultClip = "EngineStart"}) {}

void EngineBurstsComponent::OnEnabled() {
    if (Hub().isEnemy)
        return;
    Listen(Engine().onStart, &EngineBurstsComponent::PlayBurst);
    Listen(Engine().onThrottle, &EngineBurstsComponent::PlayBurstRandomly);
}

void EngineBurstsComponent::PlayBurst() {
    SetRandomPitch(0.9f, 1.1f);
    StartRoutine(PlayBurstRandomizer(ThrottleDelay, 0.6f, baseVolume));
}

void EngineBurstsComponent::PlayBurstRandomly() {
    // Two routines for each throttle event: one takes the current ThrottleDelay, the other takes
    // 0.
    StartRoutine(PlayBurstRandomizer(ThrottleDelay, 0.3f, baseVolume));
    StartRoutine(PlayBurstRandomizer(0, 0.3f, baseVolume));
}

void EngineBurstsComponent::VC_Update() {
    if (vehicleController->isFrozenInPlace)
        return;
    if (Hub().isEnemy)
        UpdateEnemy();
    else
        ThrottleDelay = Engine().OutputRPM() > Engine().idleRPM ? 0.05f : firstThrottleDelay;
}

void EngineBurstsComponent::UpdateEnemy() {
    minTime += vehicleController->deltaTime;
    if (minTime <= minimumTimeBetweenBursts)
        return;
    // The timer restarts at a random point, so the next turn comes within
    // minimumTimeBetweenBursts: with 2 s, a restart at 1.5 leaves 0.5 s. A turn that falls in a
    // charge passes in silence.
    minTime = Random::Range(0.0f, minimumTimeBetweenBursts);
    if (!Hub().chargeComponent.isCharging)
        PlayRandomClipOneShot(1);
}

} // namespace game
