// What is seen of a vehicle's driving.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"

namespace game {

class EffectManager : public ManagerVehicleComponent {
    DESCRIBED(EffectManager)

protected:
    void FillComponentList() override {}
};

} // namespace game
