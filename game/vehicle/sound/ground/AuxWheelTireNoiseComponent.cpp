/*
 * Switches its sound source on with a clip and off again for WheelTireNoiseComponent, and plays
 * one-off surface sounds at a point in the world.
 */
#include "game/vehicle/sound/ground/AuxWheelTireNoiseComponent.h"

#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(AuxWheelTireNoiseComponent) {
    BASE(SoundComponent);
}

AuxWheelTireNoiseComponent::AuxWheelTireNoiseComponent()
    : SoundComponent({.group = SoundGroup::SurfaceNoise, .priority = 90, .loop = true, .clipsNeeded = 0}) {}

void AuxWheelTireNoiseComponent::VC_Initialize() {
    // Without noise per wheel only the voice of wheel 0 is initialized.
    if (wheelIndex == 0 || Hub().surfaceNoisePerWheel)
        SoundComponent::VC_Initialize();
}

void AuxWheelTireNoiseComponent::PlayAuxWheelNoise(Ref<SoundClip> clip) {
    if (!IsActive())
        return;
    source->SetEnabled(true);
    PlayClip(clip);
}

void AuxWheelTireNoiseComponent::StopAuxWheelNoise() {
    if (source)
        source->SetEnabled(false);
}

void AuxWheelTireNoiseComponent::PlayAuxSurfaceNoise(Ref<SoundClip> clip, const Vec3& position, float volume) {
    // A volume of 0.3 gives a pitch of 0.7.
    PlayAtPoint(clip, position, volume, 1 - volume, {}, /*addLowPass*/ false, /*isLoop*/ false, 50, 1, 1);
}

} // namespace game
