/*
 * Turns authored local poses into world ones by index, and checks their number against a range
 * that subclasses can override.
 */
#include "game/world/enemies/LocationsContainer.h"

#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(LocationsContainer::LocationPose) {
    FIELD(LocalPosition);
    FIELD(LocalEuler);
}

DESCRIBE(LocationsContainer) {
    BASE(Component);
    FIELD(Locations);
}

void LocationsContainer::Validate(Validation& validation) {
    // Clamping gives the nearest limit for the message: 5 poses in a range of 2 to 4 report that 4
    // are needed.
    const int count = int(Locations.size()), allowed = Clamp(count, PointsCountRange().x, PointsCountRange().y);
    if (count != allowed)
        validation.Error("{} needs {} poses in Locations, and has {}", Label(), allowed, count);
}

} // namespace game
