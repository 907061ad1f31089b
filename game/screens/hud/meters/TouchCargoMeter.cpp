/*
 * Registers the touch cargo meter, which adds no fields to its base's.
 */
#include "game/screens/hud/meters/TouchCargoMeter.h"

namespace game {

DESCRIBE(TouchCargoMeter) {
    BASE(CargoMeterBase);
}

} // namespace game
