// The packages of a session by hand, on the grid of the stage's truck. Whatever is done, a package only ever stands on
// a placement that the grid accepts, and what loses its support drops.
#pragma once

#include "game/cargo/CargoController.h"

namespace game {

class PackingBed {
public:
    // Packages are known by the order in which they were added; they begin off the grid.
    void Add(Ref<PackageInfo> kind) { m_Items.emplace_back(kind); }
    void Clear() { m_Items.clear(); }
    const PackageItemContent& Item(int index) const { return m_Items.at(size_t(index)); }
    CargoController::Items Items() const { return m_Items; }

    // Spawns it at the first placement that fits, and gives its model; none if there is no room.
    Ref<Object> Place(int index, const std::optional<CargoController::Placement>& preferred);
    void Remove(int index);

    // These tell whether it has gone anywhere. A direction is right and forward, -1 to 1 each.
    bool Move(int index, Vec2i direction);
    bool MoveOnto(int index, Vec2i column); // so that one of its cells lies there

    void Turn(int index, Vec2i direction); // about the vertical, and about the x axis

    // Every object to the height of its layer, and from there onto the body below it.
    void FixYForAllPackages();
    void PerformPackageFalling(); // what nothing holds up falls layer by layer; then as above

    // The floor cell at a point of the world; none well beside the bed.
    static std::optional<Vec2i> FindNearestCargoCellXZ(const Vec3& point);
    int Load() const;                       // kg
    int GetPackingTakenBaseSlots() const;   // cells below the nominal height
    std::vector<int> ColumnWeights() const; // kg; row by row from the cab backwards

private:
    std::optional<Vec3i> FindEmptyPlaceInDirection(const PackageItemContent& item, const Vec3i& step) const;
    void Put(PackageItemContent& item, const Vec3i& cell);

    std::vector<PackageItemContent> m_Items;
};

} // namespace game
