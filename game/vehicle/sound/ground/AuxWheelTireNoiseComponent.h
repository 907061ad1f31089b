// A rolling voice's companion: bumps on uneven ground, or the scrub of steering at a standstill.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AuxWheelTireNoiseComponent : public SoundComponent {
    DESCRIBED(AuxWheelTireNoiseComponent)

    AuxWheelTireNoiseComponent();

    // These two also switch its source on and off.
    void PlayAuxWheelNoise(Ref<SoundClip> clip);
    void StopAuxWheelNoise();
    void SetAuxVolume(float volume) { SetVolume(volume); }
    void SetAuxPitch(float pitch) { SetPitch(pitch); }
    // A stone or twig thrown up; the harder, the deeper.
    void PlayAuxSurfaceNoise(Ref<SoundClip> clip, const Vec3& position, float volume);

    int wheelIndex = 0; // set by the hub

protected:
    void VC_Initialize() override;
};

} // namespace game
