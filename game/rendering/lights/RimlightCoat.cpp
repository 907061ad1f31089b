/*
 * Asks RimlightSource anew at each IsDrawn call, by the slots it last filled.
 */
#include "game/rendering/lights/RimlightCoat.h"

#include "game/rendering/lights/RimlightSource.h"

namespace game {

DESCRIBE(RimlightCoat) {
    BASE(TruckCoat);
}

bool RimlightCoat::IsDrawn() const {
    return RimlightSource::AnyReaches(GetObject().Position());
}

} // namespace game
