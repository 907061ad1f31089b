// The second loop of a skid.
#pragma once

#include "game/vehicle/sound/ground/SkidVoiceComponent.h"

namespace game {

// Keeps a second loop under the main one; WheelSkidComponent starts it with the skid, restarts it
// on a new surface and steers its volume and pitch.
class WheelAuxSkidComponent : public SkidVoiceComponent {
    DESCRIBED(WheelAuxSkidComponent)

    WheelAuxSkidComponent() : SkidVoiceComponent(/*loop*/ true) {}

    void PlayAuxSkid(Ref<SoundClip> clip) { PlayClip(clip); }
    void StopAuxSkid() { Stop(); }
    void SetAuxVolume(float volume) { SetVolume(volume); }
    void SetAuxPitch(float pitch) { SetPitch(pitch); }
};

} // namespace game
