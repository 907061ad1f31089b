// The load on a truck's bed, and the grid on which it is packed: x across the bed, y up from its floor, z along it.
//
// Packages are bodies of their own, so the truck is never their parent: they hang below a pivot beside it, which is
// brought to the truck only when they are spawned or their poses are taken down.
#pragma once

#include "game/cargo/PackageData.h"
#include "game/cargo/packing/PackageItemContent.h"
#include "game/foundation/kinds/PositionWithRotation.h"
#include "game/vehicle/SceneBrightnessProvider.h"

namespace game {

class CargoSpaceSettings;
class PackageIdentifier;
class PlayerSetup;

// Whose bed it is: the player's truck, or its copy in the packing view or the garage.
enum class CargoSource { Gameplay, Packing, Garage };
DESCRIBE_ENUM(CargoSource, Gameplay, Packing, Garage)

constexpr bool IsGameplaySource(CargoSource source) {
    return source == CargoSource::Gameplay;
}

class CargoController : public Component {
    DESCRIBED(CargoController)
    static constexpr float SingleElementSize = 0.5f;      // metres, the edge of a cell
    static constexpr float MaxCargoInfluenceDistance = 8; // metres, within which the truck acts on its packages
    static constexpr float MaxCargoInfluenceSqrDistance = Square(MaxCargoInfluenceDistance);

    // The pivot marks the middle of the model's base cell.
    struct SpawnedPackage {
        Ref<Object> pivot, model;
    };

    static Ref<CargoController> PlayerCargo();
    static Ref<CargoController> PackingCargo();
    static int RebuildSerial() { return s_RebuildSerial; }
    static float GetEffectiveCargoMass(float totalMass); // kg; a heavy load must not overwhelm the truck
    static void ApplyBrightnessMaterials(Object& root, SceneBrightnessLevel level);
    static void HidePackageVisuals(Object& root);

    // Of the player's truck, whichever copy is asked.
    Ref<PlayerSetup> CarSetup() const;
    Ref<CargoSpaceSettings> CurrentCargoSpace() const;
    Ref<Collider> FindTrunkVolume() const;
    int TotalSlots() const;
    PackageList TruckPackages() const;
    bool IsEmpty() const { return TruckPackages().empty(); }

    int CurrentTakenSlots() const;
    int CurrentPackingTakenSlots() const; // of all that stand below it, listed or not

    // Bodies from the record. Only the player's controller spawns any; the copies are cleared.
    void LoadCargo(); // after the truck was moved or changed: also deals with what no longer lies on the bed
    void RebuildCargo(bool freezeCargo);
    void RepackPackagesOutsideTrunk();
    void SaveCurrentCargoPositions(); // the other way: where the bodies lie now goes into the record

    // Both kinematic, and not listed. The second gives none for a kind that the catalogue doesn't know.
    SpawnedPackage SpawnPackage(Ref<PackageInfo> info, bool interpolatePositions, SceneBrightnessLevel brightness);
    Ref<PackageIdentifier> SpawnPackageFromData(const PackageData& record, SceneBrightnessLevel brightness,
                                                bool hideRenderers);
    void SetPhysicsFreeze(bool isFrozen) const;
    void RescaleCargoMass() const;
    void RemoveCurrentPackage(const IPackageDataId& identity); // from the list; its body stays
    void HidePackageIfEnclosed(Ref<PackageIdentifier> package) const;

    // For a package that flies back onto the bed.
    PositionWithRotation GetStoredPoseForCarLocalPose(const PackageInfo& info,
                                                      const PositionWithRotation& carLocalPose) const;
    Ref<PackageIdentifier> AdoptReturnedPackage(const PackageData& record, const Vec3& worldPosition,
                                                const Quat& worldRotation, const Vec3& velocity,
                                                const Vec3& angularVelocity);

    static void ResetStatics() { RunStatic::ResetAllOf<CargoController>(); }
    void OnCreate() override;
    void OnDestroy() override;

    std::vector<Ref<PackageIdentifier>> CurrentPackages;
    static inline PerRun<Event<CargoController&>, CargoController> OnCargoRebuilt;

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

private:
    void Initialize();
    void ApplyCargoOffset(Ref<PlayerSetup> setup);
    void RecolorTrunk() const;
    void ClearCargo();
    void BringPivotToTruck() const;
    bool IsFullyEnclosed() const;

    Ref<PlayerSetup> m_VehicleSetup;
    Ref<Object> m_CargoPivot;
    CargoSource m_CargoSource = CargoSource::Gameplay;

    static inline PerRun<int, CargoController> s_RebuildSerial = 0;
};

} // namespace game
