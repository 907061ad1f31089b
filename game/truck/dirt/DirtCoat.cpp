#include "game/truck/dirt/DirtCoat.h"

namespace game {

DESCRIBE(DirtCoat) {
    BASE(TruckCoat);
    OPERATION(IsDirty);
}

} // namespace game
