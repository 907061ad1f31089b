// On something that a vehicle can hit: plays the thing's own sound at the point of contact.
#pragma once

#include "engine/sound/SoundMixer.h"
#include "game/Game.h"
#include "game/vehicle/sound/ImpactGeneralClips.h"

namespace game {

class VehicleController;

class ImpactAudioController : public Component {
    DESCRIBED(ImpactAudioController)

    // Plays the vehicle's clip, or without one a general clip. Nothing while there are no general clips.
    void PlayImpactAtPoint(Ref<VehicleController> player, const Vec3& impactPosition, float volume, float pitch,
                           Ref<SoundClip> vehicleAudioClip, bool addLowPass);
    void AddLowPassComponents(Ref<VehicleController> player, Object& object);

    void Validate(Validation& validation) override;

    float basePitch = 1;
    float baseVolume = 1;
    Ref<game::ImpactGeneralClips> ImpactGeneralClips;
    SoundBus audioMixerGroup;

    Ref<SoundClip> impactClip; // the general clip chosen last
};

} // namespace game
