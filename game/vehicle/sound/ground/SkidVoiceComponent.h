// One of the four voices that accompany a skid loop. WheelSkidComponent gives it its clips and volumes.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SkidVoiceComponent : public SoundComponent {
    DESCRIBED(SkidVoiceComponent)

    // How much of its clip has been played, 0 to 1.
    float PlayingPercentage() const;

protected:
    explicit SkidVoiceComponent(bool loop);
};

} // namespace game
