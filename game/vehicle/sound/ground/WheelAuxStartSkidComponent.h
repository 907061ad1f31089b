// The second voice of the beginning of a skid.
#pragma once

#include "game/vehicle/sound/ground/SkidVoiceComponent.h"

namespace game {

class WheelAuxStartSkidComponent : public SkidVoiceComponent {
    DESCRIBED(WheelAuxStartSkidComponent)

    WheelAuxStartSkidComponent() : SkidVoiceComponent(/*loop*/ false) {}

    void PlayAuxStartSkid(Ref<SoundClip> clip) { PlayClip(clip); }
    void StopAuxStartSkid() { Stop(); }
    void SetStartVolume(float volume) { SetVolume(volume); }
};

} // namespace game
