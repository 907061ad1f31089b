// Keeps its object active exactly while the vehicle above it is enabled.
#pragma once

#include "game/Game.h"

namespace game {

class Vehicle;

class FollowVehicleState final : public Component {
    DESCRIBED(FollowVehicleState)

    int ExecutionOrder() const override { return 21; }
    void OnEnable() override;

private:
    Ref<Vehicle> _vc;
};

} // namespace game
