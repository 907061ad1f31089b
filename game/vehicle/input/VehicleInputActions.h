// The actions that drive the truck.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/foundation/MapAccessor.h"

// clang-format off
#define VEHICLE_ACTIONS(X) \
    X(Steering) X(Throttle) X(Brakes) X(Handbrake) X(EngineStartStop) X(LowBeamLights) X(TrailerAttachDetach) \
    X(Horn) X(PrimarySkill) X(SecondarySkill) X(TertiarySkill)
// clang-format on

namespace game {

class VehicleInputActions : public ActionSet {
public:
    MAP_ACCESSOR(VehicleControls, VEHICLE_ACTIONS);

    VehicleInputActions() : ActionSet("VehicleInputActions") {}

    VehicleControlsActions VehicleControls{Map("Vehicle Controls")};
};

} // namespace game
