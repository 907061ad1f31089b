/*
 * Drives the whistle from the charger's boost on each update, and stops it when the engine is off
 * or has no forced induction.
 */
#include "game/vehicle/sound/drivetrain/TurboWhistleComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TurboWhistleComponent) {
    BASE(SoundComponent);
    FIELD(pitchRange);
}

TurboWhistleComponent::TurboWhistleComponent()
    : SoundComponent({.container = SoundContainer::Engine,
                      .group = SoundGroup::Engine,
                      .priority = 40,
                      .loop = true,
                      .defaultVolume = 0.004f,
                      .defaultClip = "TurboWhistle"}) {}

void TurboWhistleComponent::VC_Update() {
    const ForcedInduction& charger = Engine().forcedInduction;
    if (!Engine().IsRunning() || !charger.useForcedInduction) {
        SetVolume(0);
        Stop();
        return;
    }
    // Volume goes with the square of the boost, pitch with the boost itself: at 0.5, a base volume
    // of 0.004 gives 0.001, and a pitchRange of 1 gives 0.5.
    SetVolume(Clamp01(baseVolume * Square(charger.boost)));
    SetPitch(pitchRange * charger.boost);
    Play();
}

void TurboWhistleComponent::VC_SetDefaults() {
    SoundComponent::VC_SetDefaults();
    pitchRange = 1;
}

} // namespace game
