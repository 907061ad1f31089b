// One package on the packing grid: its kind, its base cell and rotation, and its object on the packing stage.
#pragma once

#include "engine/maths/Bounds.h"
#include "game/cargo/PackageInfo.h"

namespace game {

class PackageItemContent {
public:
    explicit PackageItemContent(Ref<PackageInfo> info, Ref<Object> object = {}, const Vec3i& cell = Vec3i(0),
                                const Vec3i& rotation = Vec3i(0))
        : InstantiatedObject(object), InstantiatedCargoPos(cell), InstantiatedCargoRotation(rotation), Info(info) {}

    std::vector<Vec3i> GetRotatedExtraCargoSlotOffsets() const;
    std::vector<Vec3i> GetAllRotatedCargoSlotCoords() const; // the base cell first

    Bounds GetColliderBounds() const;
    const Bounds& CachedWorldBounds() const;
    void InvalidateCachedBounds() { m_Bounds.reset(); }

    Ref<Object> InstantiatedObject; // without one, the package isn't on the grid
    Vec3i InstantiatedCargoPos;
    Vec3i InstantiatedCargoRotation; // degrees, in quarter turns
    Ref<PackageInfo> Info;

private:
    mutable std::optional<Bounds> m_Bounds;
};

// What lies in one cell.
struct PackageItemContentWithOffset {
    bool IsMainItem() const { return OffsetIndex == -1; }

    const PackageItemContent* Item = nullptr;
    int OffsetIndex = -1; // which of its extra slots; -1 is its base cell
};

} // namespace game
