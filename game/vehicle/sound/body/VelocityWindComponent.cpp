/*
 * Starts the looping wind silently, and leaves it to repeated calls of UpdateVolume to make it
 * louder with the speed of the body.
 */
#include "game/vehicle/sound/body/VelocityWindComponent.h"

namespace game {

DESCRIBE(VelocityWindComponent) {
    BASE(SoundComponent);
}

VelocityWindComponent::VelocityWindComponent()
    : SoundComponent({.priority = 160, .loop = true, .defaultClip = "SuspensionBump"}) {}

void VelocityWindComponent::PlayVelocityWind() {
    if (!source || !Clip())
        return;
    source->spatialBlend = 0.5f;
    source->dopplerLevel = 0;
    source->reverbMix = 0;
    source->bypassesEffects = true;
    // Starting at zero avoids a burst of wind before the first UpdateVolume.
    SetVolume(0);
    Restart(Clip());
}

void VelocityWindComponent::UpdateVolume() {
    constexpr float k_LoudestSpeed = 30; // m/s
    // At 15 m/s, half of k_LoudestSpeed, this comes to half of baseVolume.
    if (source)
        SetVolume(scale(0, k_LoudestSpeed, 0, baseVolume, BodySpeed()));
}

} // namespace game
