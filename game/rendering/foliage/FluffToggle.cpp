/*
 * Passes its enabling and disabling on to SetToggle for its index; without a set nothing happens.
 */
#include "game/rendering/foliage/FluffToggle.h"

#include "game/rendering/foliage/FluffInstanceSet.h"

namespace game {

DESCRIBE(FluffToggle) {
    BASE(Component);
    FIELD(Set);
    FIELD(Index);
}

void FluffToggle::Tell(bool active) const {
    if (Set)
        Set->SetToggle(Index, active);
}

} // namespace game
