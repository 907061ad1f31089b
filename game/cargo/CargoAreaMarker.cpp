#include "game/cargo/CargoAreaMarker.h"

#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(CargoAreaMarker) {
    BASE(Component);
    FIELD(StickyCargoVolume);
}

} // namespace game
