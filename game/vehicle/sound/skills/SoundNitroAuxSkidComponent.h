// The tyres spinning as a nitro burst sets in.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SoundNitroAuxSkidComponent : public SoundComponent {
    DESCRIBED(SoundNitroAuxSkidComponent)

    SoundNitroAuxSkidComponent();

    void StartNitroSkid(Ref<SoundClip> currentSkid, float duration, float delay);
};

} // namespace game
