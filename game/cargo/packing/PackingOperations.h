// What the automatic packer and the packing screen share: the packages of a session, the orientations in which they are
// tried, and the way from a cell on the stage to a cargo record.
#pragma once

#include "game/cargo/CargoController.h"
#include "game/cargo/RegisteredPackage.h"

namespace game {

class PackingOperations {
public:
    static constexpr float OffsetFromPivotToBottom = CargoController::SingleElementSize / 2;

    // Euler angles in degrees.
    // Every way that a shape can lie.
    static constexpr Vec3i AllPossibleRotations[] = {
        {0, 0, 0},    {0, 0, 90},   {0, 0, 180},   {0, 0, 270},   {90, 0, 0},    {90, 0, 90},
        {90, 0, 180}, {90, 0, 270}, {180, 0, 0},   {180, 0, 90},  {180, 0, 180}, {180, 0, 270},
        {270, 0, 0},  {270, 0, 90}, {270, 0, 180}, {270, 0, 270}, {0, 90, 0},    {0, 90, 90},
        {0, 90, 180}, {0, 90, 270}, {0, 270, 0},   {0, 270, 90},  {0, 270, 180}, {0, 270, 270},
    };
    // One for each way of laying a box's three extents along the axes.
    static constexpr Vec3i DirectionlessRotations[] = {
        {0, 0, 0}, {0, 90, 0}, {0, 0, 90}, {90, 0, 0}, {90, 90, 0}, {0, 90, 90},
    };
    // For cubes.
    static constexpr Vec3i SingleDimensionRotations[] = {{0, 0, 0}};

    struct SessionPackage {
        RegisteredPackage identity;
        std::shared_ptr<PackageData> alreadyPositioned; // null for one that has yet to be given a place
    };

    // The truck's packages, then those that wait. What was lost and taken back has its old place only if asked.
    static std::vector<SessionPackage> GatherNewAndAllPackages(bool restoresLost = false);
    static std::optional<CargoController::Placement> PlacementOf(const PackageData* record);

    // The item's object goes to its cell and rotation on the stage.
    static void SetInstantiatedObjectFromPivot(PackageItemContent& item, Ref<Object> packagePivot);
    // Lowers each object onto the package below it; cells stay as they are.
    static void SimulatePackageFalling(std::span<PackageItemContent> items);
    // Appends the item's record. Without an object it lies exactly on its cell.
    static void PrepareItemForRealCarUsage(PackageList& newContent, const PackageItemContent& item,
                                           const IPackageDataId& identity);
    static void SetLayerRecursively(Object& root, Layer layer);
};

} // namespace game
