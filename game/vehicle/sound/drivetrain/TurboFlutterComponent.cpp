/*
 * Plays a random flutter clip when the wastegate releases, louder the higher the boost.
 */
#include "game/vehicle/sound/drivetrain/TurboFlutterComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TurboFlutterComponent) {
    BASE(SoundComponent);
}

TurboFlutterComponent::TurboFlutterComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 120,
                      .defaultVolume = 0.006f,
                      .defaultClip = "TurboFlutter"}) {}

void TurboFlutterComponent::OnEnabled() {
    Listen(Engine().forcedInduction.onWastegateRelease, &TurboFlutterComponent::PlayFlutterSound);
}

void TurboFlutterComponent::PlayFlutterSound(float wastegateBoost) {
    // Releases that come while a flutter still sounds are dropped, so it is never cut short.
    if (IsPlaying())
        return;
    // The square keeps small releases faint: at the default volume, a boost of 0.5 gives 0.0015,
    // give or take 30 percent.
    SetVolume(Clamp01(Random::Range(0.7f, 1.3f) * baseVolume * Square(wastegateBoost)));
    PlayRandomClip();
}

} // namespace game
