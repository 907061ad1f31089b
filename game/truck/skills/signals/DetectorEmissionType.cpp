/*
 * Exposes the beep's length and its two intervals as asset fields.
 */
#include "game/truck/skills/signals/DetectorEmissionType.h"

namespace game {

DESCRIBE(DetectorEmissionType) {
    BASE(Asset);
    FIELD(BeepDuration);
    FIELD(CloseBeepTime);
    FIELD(FarBeepTime);
}

} // namespace game
