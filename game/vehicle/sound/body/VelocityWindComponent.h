// The wind during a jump. SuspensionBumpComponent drives it.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class VelocityWindComponent : public SoundComponent {
    DESCRIBED(VelocityWindComponent)

    VelocityWindComponent();

    void PlayVelocityWind();
    void UpdateVolume();
    void StopVelocityWind() { Stop(); }
};

} // namespace game
