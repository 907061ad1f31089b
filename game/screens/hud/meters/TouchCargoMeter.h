// The cargo meter for fingers, which has only a bar.
#pragma once

#include "game/screens/hud/meters/CargoMeterBase.h"

namespace game {

class TouchCargoMeter final : public CargoMeterBase {
    DESCRIBED(TouchCargoMeter)
};

} // namespace game
