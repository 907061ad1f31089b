// Where packages fit on the bed's grid. Shared by the packing screen and the automatic packer.
#include "game/cargo/CargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/truck/parts/CargoSpaceSettings.h"

namespace game {

// Maps each occupied cell to the item in it, for the searches below to test against. An item
// without an object on the stage takes no room, and the cells of ignoredPackage stay free. The
// entries point into cargoContent, so the map must not outlive that span.
CargoController::CargoLocations CargoController::GatherCargoLocations(Items cargoContent,
                                                                      const PackageItemContent* ignoredPackage) {
    CargoLocations map;
    for (const PackageItemContent& item : cargoContent) {
        const Vec3i& cell = item.InstantiatedCargoPos;
        // Items are values; what makes one the same as another is its object on the stage.
        if (!item.InstantiatedObject ||
            (ignoredPackage && item.InstantiatedObject == ignoredPackage->InstantiatedObject))
            continue;
        // Of two items with the same base cell the first in the list keeps it; the later one is
        // logged and left out with its extra cells.
        if (map.contains(cell))
            Log::Warning("Location [({}, {}, {})] is already taken", cell.x, cell.y, cell.z);
        else
            AddPackageToCollectionAtPoint(map, item, cell);
    }
    return map;
}

// The base cell's entry names just the item, while an extra cell's entry also carries the index of
// its offset in the rotated list, counted from 0.
void CargoController::AddPackageToCollectionAtPoint(CargoLocations& map, const PackageItemContent& packagedItem,
                                                    const Vec3i& cargoPos) {
    map[cargoPos] = {&packagedItem};
    for (int index = 0; const Vec3i& offset : packagedItem.GetRotatedExtraCargoSlotOffsets())
        map[cargoPos + offset] = {&packagedItem, index++};
}

bool CargoController::IsPlacementValid(const Vec3i& basePos, std::span<const Vec3i> rotatedExtraSlots,
                                       const Vec3i& cargoSize, int maxHeight, const CargoLocations& map) {
    const auto isFree = [&](const Vec3i& cell) {
        return cell.x >= 0 && cell.x < cargoSize.x && cell.y >= 0 && cell.y < maxHeight && cell.z >= 0 &&
               cell.z < cargoSize.z && !map.contains(cell);
    };
    if (!isFree(basePos))
        return false;
    // An offset may point downwards, so the base cell need not be the lowest.
    int lowest = basePos.y;
    for (const Vec3i& offset : rotatedExtraSlots) {
        if (!isFree(basePos + offset))
            return false;
        lowest = std::min(lowest, basePos.y + offset.y);
    }
    // With a cargoSize.y of 2 and a maxHeight of 3, a single cell at y = 2 is refused even when
    // free. A package based there with an extra cell at offset y = -1 has its lowest cell at 1 and
    // is accepted.
    return lowest < cargoSize.y;
}

std::optional<CargoController::Placement>
CargoController::PackageCanBePlaced(const PackageInfo& newPackage, const CargoLocations& map, const Vec3i& cargoSize,
                                    int maxHeight, const Vec3i& currentRot, const Vec3i& cell) {
    if (!IsPlacementValid(cell, newPackage.GetRotatedExtraCargoSlots(currentRot), cargoSize, maxHeight, map))
        return std::nullopt;
    return Placement{cell, currentRot, GetWorldPosForPackage(cargoSize, cell)};
}

// Without autoContext the first fit is the result. With it, each fit goes to OnPositionFound and
// the search runs on until SolutionFound is set, which returns the placement shown last. An empty
// result therefore means that the search ran out, even if placements were shown on the way.
std::optional<CargoController::Placement> CargoController::FindPositionsForNewPackage(
    const PackageInfo& newPackage, Items packages, std::span<const Vec3i> allowedRotations,
    const std::optional<Placement>& preferred, AutoPackingContext* autoContext) {
    const CargoLocations map = GatherCargoLocations(packages);
    const Vec3i size = PackingViewManager::CargoSpace();
    const int maxHeight = PackingViewManager::CargoMaxHeight();
    const auto endsSearch = [&](const Placement& placement) {
        if (autoContext)
            autoContext->OnPositionFound(placement);
        return !autoContext || autoContext->SolutionFound;
    };

    // Tried with its own rotation, outside the filter below. If the callback doesn't settle for
    // it, the loop can show the same placement again.
    if (preferred)
        if (const auto placement =
                PackageCanBePlaced(newPackage, map, size, maxHeight, preferred->cargoRot, preferred->cargoPos);
            placement && endsSearch(*placement))
            return placement;

    for (const Vec3i& rotation : allowedRotations) {
        // An upright package may only be turned about y.
        if (newPackage.AlwaysPlacedUpright && (rotation.x != 0 || rotation.z != 0))
            continue;
        const std::vector<Vec3i> slots = newPackage.GetRotatedExtraCargoSlots(rotation);
        Vec3i cell;
        for (cell.y = 0; cell.y < maxHeight; ++cell.y)
            for (cell.z = size.z - 1; cell.z >= 0; --cell.z)
                for (cell.x = 0; cell.x < size.x; ++cell.x)
                    if (IsPlacementValid(cell, slots, size, maxHeight, map))
                        if (const Placement placement{cell, rotation, GetWorldPosForPackage(size, cell)};
                            endsSearch(placement))
                            return placement;
    }
    return std::nullopt;
}

// Returns base cells, not all the cells covered, and with z rising, unlike the search above.
// curPackage is left out of the map, so the place where it stands now counts as free and can be
// among the results. Its Info must be set.
std::vector<Vec3i> CargoController::FindAllPositionsForRotatedPackage(const PackageItemContent& curPackage,
                                                                      Items packages, const Vec3i& currentRot) {
    const CargoLocations map = GatherCargoLocations(packages, &curPackage);
    const std::vector<Vec3i> slots = curPackage.Info->GetRotatedExtraCargoSlots(currentRot);
    const Vec3i size = PackingViewManager::CargoSpace();
    const int maxHeight = PackingViewManager::CargoMaxHeight();
    std::vector<Vec3i> cells;
    for (int y = 0; y < maxHeight; ++y)
        for (int z = 0; z < size.z; ++z)
            for (int x = 0; x < size.x; ++x)
                if (IsPlacementValid({x, y, z}, slots, size, maxHeight, map))
                    cells.emplace_back(x, y, z);
    return cells;
}

// Centres the grid on the stage in x and z, while y counts up from the floor. With four cells
// across, index 0 gives -1.5 and index 3 gives 1.5, so -0.75 m and 0.75 m before scaling. The
// stage's rotation doesn't enter, and its x scale serves for all axes. Without a stage the bare
// offset is returned.
Vec3 CargoController::GetWorldPosForPackage(const Vec3i& cargoSize, const Vec3i& cell) {
    const auto fromMiddle = [](int index, int count) { return float(count >= 2 ? index : 0) - float(count - 1) / 2; };
    const Vec3 offset =
        SingleElementSize * Vec3(fromMiddle(cell.x, cargoSize.x), cell.y, fromMiddle(cell.z, cargoSize.z));
    const Ref<CargoController> stage = PackingCargo();
    return stage ? stage->GetObject().Position() + offset * stage->GetObject().Scale().x : offset;
}

// An equal count still fits: 12 slots needed on a bed of 12 give false. An unknown id adds
// nothing, and without a bed the answer is false.
bool CargoController::CargoExceedsDefaultCapacity(std::span<const std::string> packageIds) {
    const Ref<CargoSpaceSettings> bed = PlayerCargo() ? PlayerCargo()->CurrentCargoSpace() : nullptr;
    int needed = 0;
    for (const std::string& id : packageIds)
        if (const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(id))
            needed += kind->TotalSlots();
    return bed && bed->TotalSlots() < needed;
}

// Room above the nominal height is counted only over packages stood on their longest edge. A bed
// of 2 x 2 x 3 with a maximum height of 3 has an overhang of 1 and a floor of 6; a 1 x 3 x 2
// package then adds 1 layer over 2 floor cells.
bool CargoController::CanFitPackages(const CargoSpaceSettings& cargoSpace, std::span<const Ref<PackageInfo>> packages) {
    struct Column {
        int layers; // that it can stick out when stood on end
        int footprint;
    };
    const int overhang = cargoSpace.MaxHeight() - cargoSpace.CargoSize.y;
    std::vector<Column> columns;
    int needed = 0;
    for (const auto& package : packages) {
        if (!package)
            continue;
        needed += package->TotalSlots();
        const Vec3i size = package->BoundingBoxSize();
        // One cell of the length must stay below the nominal height, hence length - 1. Dividing
        // the box by its longest edge leaves the area it stands on. A package too long to stand
        // gets no column but still counts as needed.
        if (const int length = std::max({size.x, size.y, size.z}); length <= cargoSpace.MaxHeight())
            columns.push_back({std::min(length - 1, overhang), size.x * size.y * size.z / length});
    }
    // The floor is limited, so it goes first to the packages that gain the most layers per floor
    // cell.
    std::ranges::sort(columns, std::greater(), &Column::layers);

    int capacity = cargoSpace.TotalSlots();
    int floor = cargoSpace.CargoSize.x * cargoSpace.CargoSize.z;
    for (const Column& column : columns) {
        const int taken = std::min(column.footprint, floor);
        capacity += column.layers * taken;
        floor -= taken;
    }
    return capacity >= needed;
}

} // namespace game
