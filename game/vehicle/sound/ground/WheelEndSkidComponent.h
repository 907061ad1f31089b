// The tail of a skid.
#pragma once

#include "game/vehicle/sound/ground/SkidVoiceComponent.h"

namespace game {

// Plays a one-shot when a skid ends or changes surface, at the volume the voice has at that
// moment, so SetStartVolume must come first.
class WheelEndSkidComponent : public SkidVoiceComponent {
    DESCRIBED(WheelEndSkidComponent)

    WheelEndSkidComponent() : SkidVoiceComponent(/*loop*/ false) {}

    void PlayEndSkid(Ref<SoundClip> clip) { PlayOnce(clip, Volume()); }
    void StopEndSkid() { Stop(); }
    void SetStartVolume(float volume) { SetVolume(volume); }
};

} // namespace game
