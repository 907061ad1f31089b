#include "game/truck/parts/CargoSpaceSettings.h"

namespace game {

DESCRIBE(CargoSpaceSettings) {
    BASE(Asset);
    FIELD(CargoSize);
    FIELD(MaxStackHeight);
}

} // namespace game
