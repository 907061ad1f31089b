// The cargo meter for pad and keys, which has a needle.
#pragma once

#include "game/screens/hud/meters/CargoMeterBase.h"

namespace game {

class CargoMeter final : public CargoMeterBase {
    DESCRIBED(CargoMeter)

private:
    void OnFirstFrame() override;
};

} // namespace game
