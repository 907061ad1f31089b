/*
 * Exposes the clips and the two beep intervals as asset fields.
 */
#include "game/truck/skills/signals/RadioEmissionType.h"

namespace game {

DESCRIBE(RadioEmissionType) {
    BASE(Asset);
    FIELD(AudioBeep);
    FIELD(CloseBeepTime);
    FIELD(FarBeepTime);
}

} // namespace game
