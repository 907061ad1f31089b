// The base of automatic drivers. A truck asks its brain once a frame.
#pragma once

#include "game/Game.h"

namespace game {

class VehicleController;

class CarBrain : public Component {
public:
    virtual void SimulateInput(VehicleController& controller) {}
};

} // namespace game
