// Owns the cargo record in a scene. Everybody goes through it, so that the record, the truck's load and the packages
// lying in the world agree. Without a controller the operations do nothing; none of them saves the game.
#pragma once

#include "game/cargo/CargoDataHandler.h"

namespace game {

class GeneralCargoController : public Component {
    DESCRIBED(GeneralCargoController)

    // Loads the record on first use. Null when the scene has no controller.
    static CargoDataHandler* CargoData();

    static PackageList GetPackagesOnTruck();
    static PackageList GetPackagesForMission(const std::string& missionId);
    static PackageList GetAllDroppedPackages();
    static PackageList GetDroppedPackagesForCurrentScene();
    static bool ContainsDroppedPackages(const IPackageDataId& identity);
    static bool HasDroppedPackageFromSource(const std::string& missionId);
    static bool TruckHasPackageKilledByForest();

    static void SaveCargo(); // hands the record to the save

    // A packing session: committed, or cancelled and put back as it was.
    static void ApplyCargoFromPacking(const PackageList& newContent);
    static std::string SnapshotCargoToJson();
    static void RestoreCargoFromJson(const std::string& cargoJson);

    // Takes the packages out of the record, the world and the truck.
    static void TryUnpackSelectedPackages(const std::string& missionId);
    static void TryUnpackSelectedPackages(const PackageList& packagesToRemove);

    // These change the record alone. Poses are in the world.
    static void RemovePackage(const IPackageDataId& identity);
    static void UpdatePackage(const PackageData& data, const PackageUpdateParametersHandler& parameters);
    static void DropPackage(const PackageData& data, const Vec3& position, const Quat& rotation);
    static void AbandonPackage(const PackageData& data, const Vec3& position, const Quat& rotation);
    static void UpdateDroppedPackage(const PackageData& data, const Vec3& position, const Quat& rotation);
    static void PickupPackage(const PackageData& data);
    // The pose is relative to the cargo controller. Null unless the package was lying in the world.
    static std::shared_ptr<PackageData> ReturnDroppedPackageToTruck(const IPackageDataId& identity, int health,
                                                                    const Vec3& realPosition, const Quat& realRotation);

    bool IsInitialized() const { return Cargo.has_value(); }
    void OnCreate() override;

private:
    void Initialize();

    static inline Ref<GeneralCargoController> s_Instance;
    std::optional<CargoDataHandler> Cargo;
};

} // namespace game
