/*
 * Plays the sound of an impact as a PlacedSound at the point of contact, with the caller's volume
 * and pitch multiplied by the base values. The source is already playing when its range is set,
 * and on request its object also gets a low-pass filter tied to the player's vehicle.
 */
#include "game/vehicle/sound/ImpactAudioController.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "game/vehicle/sound/PlacedSound.h"

namespace game {

DESCRIBE(ImpactAudioController) {
    BASE(Component);
    FIELD(basePitch);
    FIELD(baseVolume);
    FIELD(ImpactGeneralClips);
    FIELD(audioMixerGroup);
    STATE(impactClip);
}

void ImpactAudioController::PlayImpactAtPoint(Ref<VehicleController> player, const Vec3& impactPosition, float volume,
                                              float pitch, Ref<SoundClip> vehicleAudioClip, bool addLowPass) {
    if (!ImpactGeneralClips || ImpactGeneralClips->impactClips.empty())
        return;
    // impactClip changes only when a general clip is drawn, so a vehicle's own clip leaves the
    // last choice standing.
    if (!vehicleAudioClip)
        impactClip = PickRandom(ImpactGeneralClips->impactClips);
    const Ref<SoundClip> clip = vehicleAudioClip ? vehicleAudioClip : impactClip;
    if (!clip)
        return;

    const PlacedSound sound{"One shot audio lowPass", clip, audioMixerGroup, impactPosition, baseVolume * volume,
                            basePitch * pitch};
    const Ref<SoundSource> source = sound.Play();
    source->maxDistance = 100;
    if (addLowPass)
        AddLowPassComponents(player, source->GetObject());
}

void ImpactAudioController::AddLowPassComponents(Ref<VehicleController> player, Object& object) {
    // The sound plays once, so the filter is not marked as looping and may go when the clip is
    // over.
    LowPassImpactFilterController::AddTo(object, player, false);
}

void ImpactAudioController::Validate(Validation& validation) {
    if (!ImpactGeneralClips)
        validation.Error("The impact sound lacks its ImpactGeneralClips.");
}

} // namespace game
