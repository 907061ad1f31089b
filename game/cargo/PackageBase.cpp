/*
 * Checks a package's colliders one by one against a volume.
 */
#include "game/cargo/PackageBase.h"

#include "engine/physics/Collider.h"
#include "game/truck/loadout/CargoAreaMarker.h"

namespace game {

DESCRIBE(PackageBase) {
    BASE(Component);
    OPERATION(InsideTrunk);
}

// One overlapping collider is enough; a package without colliders gives false.
bool PackageBase::Overlaps(Ref<Collider> volume) const {
    return std::ranges::any_of(GetObject().GetAll<Collider>(),
                               [&](Ref<Collider> own) { return CargoAreaMarker::StillOverlaps(volume, own); });
}

} // namespace game
