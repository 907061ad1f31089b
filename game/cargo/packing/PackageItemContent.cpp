/*
 * Works out which grid cells a package fills from its kind, base cell and rotation, and which box
 * in the world its object's colliders fill.
 */
#include "game/cargo/packing/PackageItemContent.h"

#include "engine/physics/Collider.h"

namespace game {

std::vector<Vec3i> PackageItemContent::GetRotatedExtraCargoSlotOffsets() const {
    return Info->GetRotatedExtraCargoSlots(InstantiatedCargoRotation);
}

std::vector<Vec3i> PackageItemContent::GetAllRotatedCargoSlotCoords() const {
    std::vector<Vec3i> cells{InstantiatedCargoPos};
    for (const Vec3i& offset : GetRotatedExtraCargoSlotOffsets())
        cells.push_back(InstantiatedCargoPos + offset);
    return cells;
}

Bounds PackageItemContent::GetColliderBounds() const {
    Bounds bounds;
    if (InstantiatedObject)
        for (const auto& collider : InstantiatedObject->FindAllInChildren<Collider>())
            bounds.Include(collider->WorldBounds());
    // Without an object or colliders this is a box of no size at the world's origin, not an empty
    // one.
    return bounds.IsEmpty() ? Bounds{Vec3(0), Vec3(0)} : bounds;
}

const Bounds& PackageItemContent::CachedWorldBounds() const {
    // Moving the object doesn't refresh the box; whoever moves it has to call
    // InvalidateCachedBounds.
    if (!m_Bounds)
        m_Bounds = GetColliderBounds();
    return *m_Bounds;
}

} // namespace game
