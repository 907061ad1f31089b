// The whine of the gears: its pitch follows the road speed, its volume the load.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class TransmissionWhineComponent : public SoundComponent {
    DESCRIBED(TransmissionWhineComponent)

    TransmissionWhineComponent();

    void VC_Update() override;
    void VC_SetDefaults() override;

    float maxSpeed = 80; // m/s at which the pitch is highest
    float volumeRange = 0.2f;
    float basePitch = 0.2f;
    float pitchRange = 0.7f;
};

} // namespace game
