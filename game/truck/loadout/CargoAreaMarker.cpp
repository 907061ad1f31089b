/*
 * Fits the truck's cargo trigger to the bed's and watches for packages that leave it. The first is
 * done once, on the first frame, and needs both boxes; the second happens whenever a collider
 * leaves the trigger.
 */
#include "game/truck/loadout/CargoAreaMarker.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "game/cargo/PackageBase.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(CargoAreaMarker) {
    BASE(Component);
    FIELD(StickyCargoVolume);
}

bool CargoAreaMarker::StillOverlaps(Ref<Collider> volume, Ref<Collider> other) {
    return volume && other && volume->IsEnabled() && other->IsEnabled() && PhysicsQuery::Overlap(*volume, *other);
}

// The truck's own trigger outlives the beds, and takes the shape of the one that is fitted.
void CargoAreaMarker::OnFirstFrame() {
    const Ref<PlayerSetup> setup = GetObject().FindInParents<PlayerSetup>();
    const Ref<BoxCollider> volume = StickyCargoVolume.As<BoxCollider>();
    const Ref<BoxCollider> counter = setup ? setup->CargoCounterCollider.As<BoxCollider>() : nullptr;
    if (!volume || !counter)
        return;
    // The two boxes hang on different objects, so the centre goes through world space into the
    // counter's own.
    counter->SetCenter(counter->GetObject().PointToLocal(volume->GetObject().PointToWorld(volume->Center())));
    counter->SetSize(volume->Size());
}

void CargoAreaMarker::OnTriggerExit(Collider& other) {
    // One collider leaving is not enough: the package is told only when it no longer overlaps the
    // volume.
    if (const Ref<PackageBase> package = other.GetObject().FindInChildren<PackageBase>();
        package && !package->Overlaps(StickyCargoVolume))
        package->OnPackageOutsideOfTrunk();
}

} // namespace game
