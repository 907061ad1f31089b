// Reads and edits one cargo record. It never saves: that is its owner's business.
#pragma once

#include "game/cargo/PackageData.h"

namespace game {

class CargoDataHandler {
    DESCRIBED(CargoDataHandler)
    explicit CargoDataHandler(CargoData cargo = {}) : Cargo(std::move(cargo)) {}

    const PackageList& Content() const { return Cargo.Content; } // copy it before a loop that edits
    PackageList TruckCargo() const;
    PackageList DroppedCargo() const;
    PackageList GetPackagesWithSource(const std::string& missionId) const;
    PackageList GetPackagesOnTruckWithSource(const std::string& missionId) const;
    std::string ToJson() const { return WriteRecord(Cargo); }

    std::shared_ptr<PackageData> GetPackage(const IPackageDataId& identity) const;
    bool ContainsPackage(const std::string& packageId) const; // of that kind
    bool ContainsPackage(const IPackageDataId& identity) const { return GetPackage(identity) != nullptr; }
    bool ContainsPackage(const IPackageDataId& identity, PackageState state) const;
    bool ContainsDroppedPackage(const IPackageDataId& identity) const;
    int GetPackageHealth(const IPackageDataId& identity) const; // of a new one if it isn't stored

    void AddPackage(std::shared_ptr<PackageData> package);
    void AddPackages(const PackageList& packages);
    void UpdatePackages(PackageList packages); // each replaces the stored one, and goes to the end
    void RemovePackage(const IPackageDataId& identity);
    void UpdatePackage(const IPackageDataId& identity, const PackageUpdateParametersHandler& parameters);
    void DropPackage(const PackageData& package, PackageUpdateParametersHandler parameters = {});
    void PickupDroppedPackage(const PackageData& package);
    // Like dropping, for a package that may never have been on the truck.
    void AbandonPackage(const PackageData& package, PackageUpdateParametersHandler parameters = {});
    void UnpackCargoForSource(std::string missionId);
    void UnpackCargoFromList(PackageList packages); // these very records, not copies of them

    CargoData Cargo;

private:
    PackageList Where(std::predicate<const PackageData&> auto matches) const;
};

} // namespace game
