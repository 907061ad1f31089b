// The load on a truck's bed, and the grid on which it is packed: x across the bed, y up from its floor, z along it.
// Not built yet: packages have no bodies, so there is nothing to rebuild.
#pragma once

#include "game/cargo/packing/PackageItemContent.h"
#include "game/vehicle/SceneBrightnessProvider.h"

namespace game {

class CargoSpaceSettings;
class PackageIdentifier;

// Whose bed it is: the player's truck, or its copy in the packing view or the garage.
enum class CargoSource { Gameplay, Packing, Garage };
DESCRIBE_ENUM(CargoSource, Gameplay, Packing, Garage)

constexpr bool IsGameplaySource(CargoSource source) {
    return source == CargoSource::Gameplay;
}

class CargoController : public Component {
    DESCRIBED(CargoController)
    static constexpr float SingleElementSize = 0.5f; // metres, the edge of a cell

    static Ref<CargoController> PlayerCargo();
    static Ref<CargoController> PackingCargo();
    static void ApplyBrightnessMaterials(Object& root, SceneBrightnessLevel level);

    Ref<CargoSpaceSettings> CurrentCargoSpace() const;
    void RebuildCargo(bool freeze) {}
    void LoadCargo() {}
    void SaveCurrentCargoPositions() {}

    void HidePackageIfEnclosed(Ref<PackageIdentifier> package) const {}

    std::vector<Ref<PackageIdentifier>> CurrentPackages;
    static inline Event<CargoController&> OnCargoRebuilt;

    // The grid, in CargoControllerGrid.cpp.

    struct CellHash {
        size_t operator()(const Vec3i& cell) const { return size_t((cell.x * 64 + cell.y) * 64 + cell.z); }
    };
    using CargoLocations = std::unordered_map<Vec3i, PackageItemContentWithOffset, CellHash>;
    using Items = std::span<const PackageItemContent>;

    struct Placement {
        Vec3i cargoPos{0};
        Vec3i cargoRot{0};
        Vec3 posInWorld{0};
    };
    // Shows a packer every placement that fits, until it sets SolutionFound.
    struct AutoPackingContext {
        std::function<void(const Placement&)> OnPositionFound;
        bool SolutionFound = false;
    };

    static CargoLocations GatherCargoLocations(Items cargoContent, const PackageItemContent* ignoredPackage = nullptr);
    static void AddPackageToCollectionAtPoint(CargoLocations& map, const PackageItemContent& packagedItem,
                                              const Vec3i& cargoPos);
    // All cells inside and free, and one of them below the nominal height. Nothing has to support it.
    static bool IsPlacementValid(const Vec3i& basePos, std::span<const Vec3i> rotatedExtraSlots, const Vec3i& cargoSize,
                                 int maxHeight, const CargoLocations& map);
    static std::optional<Placement> PackageCanBePlaced(const PackageInfo& newPackage, const CargoLocations& map,
                                                       const Vec3i& cargoSize, int maxHeight, const Vec3i& currentRot,
                                                       const Vec3i& cell);
    // The preferred placement; then rotation by rotation from the floor up, from the cab backwards, from the left.
    static std::optional<Placement> FindPositionsForNewPackage(const PackageInfo& newPackage, Items packages,
                                                               std::span<const Vec3i> allowedRotations,
                                                               const std::optional<Placement>& preferred = {},
                                                               AutoPackingContext* autoContext = nullptr);
    static std::vector<Vec3i> FindAllPositionsForRotatedPackage(const PackageItemContent& curPackage, Items packages,
                                                                const Vec3i& currentRot);
    static Vec3 GetWorldPosForPackage(const Vec3i& cargoSize, const Vec3i& cell); // the floor of a cell on the stage

    // Both only count cells; the second also those that tall packages can use above the nominal height.
    static bool CargoExceedsDefaultCapacity(std::span<const std::string> packageIds);
    static bool CanFitPackages(const CargoSpaceSettings& cargoSpace, std::span<const Ref<PackageInfo>> packages);
};

} // namespace game
