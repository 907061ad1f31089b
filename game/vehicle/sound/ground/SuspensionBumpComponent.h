// The knock of a wheel finding the ground again. With all four in the air it runs the wind and the landing.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class SuspensionBumpComponent : public SoundComponent {
    DESCRIBED(SuspensionBumpComponent)

    SuspensionBumpComponent();

    void PlayBumpSound(const WheelInterface& wheel, int wheelIndex);

    // In every physics step.
    void WatchWheels();

    std::vector<bool> wheelWasGrounded;
    bool airResisting = false; // the vehicle flies

protected:
    void VC_Initialize() override;

private:
    void UpdateFlight(bool hasLanded);
};

} // namespace game
