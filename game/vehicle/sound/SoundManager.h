// The hub of a vehicle's sounds.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"

namespace game {

class SoundManager : public ManagerVehicleComponent {
    DESCRIBED(SoundManager)

    // The engine runs at once, without its starter.
    void PlayFlyingStart() {}

protected:
    void FillComponentList() override {}
};

} // namespace game
