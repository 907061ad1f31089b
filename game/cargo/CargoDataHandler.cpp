/*
 * Keeps the record of packages and their state, on the truck or dropped. All of it lives in
 * Cargo.Content: the queries filter that list, and changes to single packages find their record by
 * Compare. Lists and pointers handed out share the records, so a change made through them reaches
 * the stored package. Dropping and picking up alter a record and leave it in the list.
 */
#include "game/cargo/CargoDataHandler.h"

#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/RegisteredPackage.h"

namespace game {

DESCRIBE(CargoDataHandler) {
    OPERATION(Content);
    OPERATION(ToJson);
}

PackageList CargoDataHandler::Where(std::predicate<const PackageData&> auto matches) const {
    PackageList packages;
    for (const auto& package : Cargo.Content)
        if (matches(*package))
            packages.push_back(package);
    return packages;
}

PackageList CargoDataHandler::TruckCargo() const {
    return Where([](const PackageData& package) { return package.State == PackageState::OnTruck; });
}

PackageList CargoDataHandler::DroppedCargo() const {
    return Where([](const PackageData& package) { return package.State == PackageState::Dropped; });
}

PackageList CargoDataHandler::GetPackagesWithSource(const std::string& missionId) const {
    return Where([&](const PackageData& package) { return package.PackageSource == missionId; });
}

PackageList CargoDataHandler::GetPackagesOnTruckWithSource(const std::string& missionId) const {
    return Where([&](const PackageData& package) {
        return package.PackageSource == missionId && package.State == PackageState::OnTruck;
    });
}

std::shared_ptr<PackageData> CargoDataHandler::GetPackage(const IPackageDataId& identity) const {
    for (const auto& package : Cargo.Content)
        if (package->Compare(identity))
            return package;
    return nullptr;
}

bool CargoDataHandler::ContainsPackage(const std::string& packageId) const {
    return std::ranges::count(Cargo.Content, packageId, &PackageData::PackageId) > 0;
}

bool CargoDataHandler::ContainsPackage(const IPackageDataId& identity, PackageState state) const {
    const auto package = GetPackage(identity);
    return package && package->State == state;
}

bool CargoDataHandler::ContainsDroppedPackage(const IPackageDataId& identity) const {
    return ContainsPackage(identity, PackageState::Dropped);
}

// A package without a record counts as undamaged and gets the MaxHP of its kind; an unknown kind
// gives 0.
int CargoDataHandler::GetPackageHealth(const IPackageDataId& identity) const {
    if (const auto package = GetPackage(identity))
        return package->Health;
    const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(identity.ID());
    return kind ? kind->MaxHP : 0;
}

// On a duplicate the stored record wins and the new one is not added; UpdatePackages is the way to
// replace it.
void CargoDataHandler::AddPackage(std::shared_ptr<PackageData> package) {
    if (ContainsPackage(*package))
        return Log::Warning("Trying to add package to CargoDataHandler, which already exists in the data!");
    Cargo.Content.push_back(std::move(package));
}

void CargoDataHandler::AddPackages(const PackageList& packages) {
    for (const auto& package : packages)
        AddPackage(package);
}

// Replaces a record or, where there is none, adds it; either way it ends up last in the list. The
// parameter holds its own pointers, which keep a stored record alive between its removal and its
// return.
void CargoDataHandler::UpdatePackages(PackageList packages) {
    for (const auto& package : packages) {
        RemovePackage(*package);
        Cargo.Content.push_back(package);
    }
}

// Erasing can release a record while others are still to be compared, which would leave a
// reference into it dangling.
void CargoDataHandler::RemovePackage(const IPackageDataId& identity) {
    const RegisteredPackage removed(identity); // the identity may be the stored record itself
    std::erase_if(Cargo.Content, [&](const auto& package) { return package->Compare(removed); });
}

void CargoDataHandler::UpdatePackage(const IPackageDataId& identity, const PackageUpdateParametersHandler& parameters) {
    if (!ContainsPackage(identity))
        return Log::Warning("Trying to update package [{}]. Status Failed - couldn't find the package!", identity.ID());
    for (const auto& package : Cargo.Content)
        if (package->Compare(identity))
            parameters.ApplyTo(*package);
}

// Whatever State and Health the caller put into the parameters is overwritten. The health comes
// from the package passed in, not from the stored record.
void CargoDataHandler::DropPackage(const PackageData& package, PackageUpdateParametersHandler parameters) {
    parameters.State = PackageState::Dropped;
    parameters.Health = package.Health;
    UpdatePackage(package, parameters);
}

void CargoDataHandler::PickupDroppedPackage(const PackageData& package) {
    UpdatePackage(package, {.State = PackageState::OnTruck, .Health = package.Health});
}

// A recorded package is only updated, and here the Health in the parameters stays as the caller
// set it. Without a record, a new one is built from the package's identity and health.
void CargoDataHandler::AbandonPackage(const PackageData& package, PackageUpdateParametersHandler parameters) {
    parameters.State = PackageState::Dropped;
    if (ContainsPackage(package))
        return UpdatePackage(package, parameters);

    const auto abandoned = std::make_shared<PackageData>(PackageData::Identifying(package));
    abandoned->Health = package.Health;
    abandoned->RealRotation = Quat(1, 0, 0, 0);
    abandoned->SkipRestorePosition = true;
    parameters.BaseLocation = PackageData::UnknownBaseLocation;
    parameters.BaseRotation.reset();
    // Applied after the defaults above, so that what the parameters write overrules them. The
    // caller's base location and rotation were replaced beforehand and don't get through.
    parameters.ApplyTo(*abandoned);
    AddPackage(abandoned);
}

// Takes the id by value: a reference could be to the PackageSource of a record that is being
// erased.
void CargoDataHandler::UnpackCargoForSource(std::string missionId) {
    std::erase_if(Cargo.Content, [&](const auto& package) { return package->PackageSource == missionId; });
}

// Compares pointers, not identities, so a copy of a record in the list doesn't remove the stored
// one.
void CargoDataHandler::UnpackCargoFromList(PackageList packages) {
    std::erase_if(Cargo.Content, [&](const auto& package) { return std::ranges::count(packages, package) > 0; });
}

} // namespace game
