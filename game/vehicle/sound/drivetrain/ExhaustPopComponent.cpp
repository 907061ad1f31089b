/*
 * Plays one random pop at each start attempt, with its volume and pitch varied so that repeated
 * attempts don't sound alike.
 */
#include "game/vehicle/sound/drivetrain/ExhaustPopComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ExhaustPopComponent) {
    BASE(SoundComponent);
}

ExhaustPopComponent::ExhaustPopComponent()
    : SoundComponent({.container = SoundContainer::Exhaust,
                      .group = SoundGroup::Engine,
                      .priority = 160,
                      .defaultVolume = 0.3f,
                      .defaultClip = "ExhaustPop"}) {}

void ExhaustPopComponent::OnEnabled() {
    Listen(Engine().onStartAttempt, &ExhaustPopComponent::StarterPop);
}

void ExhaustPopComponent::StarterPop() {
    // A new attempt cuts off the pop of the one before.
    Stop();
    // With the default volume of 0.3 this lies between 0.15 and 0.45.
    SetVolume(baseVolume * Random::Range(0.5f, 1.5f));
    SetRandomPitch(0.9f, 1.1f);
    PlayRandomClip();
}

} // namespace game
