/*
 * Checks once that the damage gauge has its needle and leaves the rest to CargoMeterBase.
 */
#include "game/screens/hud/meters/CargoMeter.h"

namespace game {

DESCRIBE(CargoMeter) {
    BASE(CargoMeterBase);
}

void CargoMeter::OnFirstFrame() {
    if (!m_Damage.Needle)
        Log::Error("Needle Transform not assigned!");
}

} // namespace game
