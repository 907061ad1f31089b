// The nitro burst, with a skid of the ground that it is fired on.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SurfacePreset;

class SoundNitroComponent : public SoundComponent {
    DESCRIBED(SoundNitroComponent)

    SoundNitroComponent();

    void PlayNitro();
    void PlaySkid();
    void StopNitro();

    Ref<SurfacePreset> dominantSurfacePreset; // at the last use
};

} // namespace game
