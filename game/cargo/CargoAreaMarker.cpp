/*
 * Tests two volumes for overlap, checking first for null and disabled ones, so that the physics
 * query gets only enabled colliders.
 */
#include "game/cargo/CargoAreaMarker.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"

namespace game {

DESCRIBE(CargoAreaMarker) {
    BASE(Component);
    FIELD(StickyCargoVolume);
}

bool CargoAreaMarker::StillOverlaps(Ref<Collider> volume, Ref<Collider> other) {
    return volume && other && volume->IsEnabled() && other->IsEnabled() && PhysicsQuery::Overlap(*volume, *other);
}

} // namespace game
