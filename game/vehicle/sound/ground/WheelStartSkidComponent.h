// The bite at the beginning of a skid.
#pragma once

#include "game/vehicle/sound/ground/SkidVoiceComponent.h"

namespace game {

class WheelStartSkidComponent : public SkidVoiceComponent {
    DESCRIBED(WheelStartSkidComponent)

    WheelStartSkidComponent() : SkidVoiceComponent(/*loop*/ false) {}

    void PlayStartSkid(Ref<SoundClip> clip) { PlayClip(clip); }
    void StopStartSkid() { Stop(); }
    void SetStartVolume(float volume) { SetVolume(volume); }
};

} // namespace game
