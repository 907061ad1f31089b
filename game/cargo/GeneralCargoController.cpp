/*
 * Keeps one cargo record per scene and passes operations on it to the CargoDataHandler inside the
 * controller. The record is read from the save on first use and then lives in memory until
 * SaveCargo writes it out. Operations that change what the truck carries edit the record first and
 * rebuild the load from it afterwards. The smaller ones, such as DropPackage and PickupPackage,
 * touch only the record, so their caller sees to the objects in the world.
 */
#include "game/cargo/GeneralCargoController.h"

#include "engine/scene/World.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/SavedCargo.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/foundation/CurrentRun.h"
#include "game/foundation/saving/SavedTexts.h"
#include "game/foundation/startup/GameInitializer.h"

namespace game {

DESCRIBE(GeneralCargoController) {
    BASE(Component);
    OPERATION(GetPackagesOnTruck);
    OPERATION(SnapshotCargoToJson);
}

namespace {

void RebuildTruckCargo() {
    if (const Ref<CargoController> truck = CargoController::PlayerCargo())
        truck->RebuildCargo(false);
}

// State is left unset here. So is the base cell, which ReturnDroppedPackageToTruck reads later to
// decide whether the package can go back to a known place. Health comes from the caller's data,
// not from the stored record.
PackageUpdateParametersHandler LyingAt(const PackageData& data, const Vec3& position, const Quat& rotation) {
    return {.SceneName = CurrentRun::SceneName,
            .Health = data.Health,
            .RealPosition = position,
            .RealRotation = rotation,
            .SkipRestorePosition = true};
}

} // namespace

void GeneralCargoController::OnCreate() {
    s_Instance = this;
    Core::GameInitializer::Register(Core::InitLayer::GeneralCargo, {this, &GeneralCargoController::Initialize});
}

// Reached both from startup and from CargoData(), in either order. The test keeps the later call
// from reading the save again over changes made since. A save without a readable record gives
// empty cargo.
void GeneralCargoController::Initialize() {
    if (!Cargo)
        Cargo.emplace(SavedCargo::Read(SavedTexts::CurrentCargoJson()).value_or(game::CargoData()));
}

// Searches the world as well, so it can answer before OnCreate has set s_Instance. The other
// operations test s_Instance alone and until then do nothing or return an empty result.
CargoDataHandler* GeneralCargoController::CargoData() {
    const Ref<GeneralCargoController> controller = s_Instance ? s_Instance : World::FindFirst<GeneralCargoController>();
    if (!controller)
        return nullptr;
    controller->Initialize();
    return &*controller->Cargo;
}

PackageList GeneralCargoController::GetPackagesOnTruck() {
    return s_Instance ? CargoData()->TruckCargo() : PackageList();
}

PackageList GeneralCargoController::GetPackagesForMission(const std::string& missionId) {
    return s_Instance ? CargoData()->GetPackagesWithSource(missionId) : PackageList();
}

PackageList GeneralCargoController::GetAllDroppedPackages() {
    return s_Instance ? CargoData()->DroppedCargo() : PackageList();
}

PackageList GeneralCargoController::GetDroppedPackagesForCurrentScene() {
    PackageList packages = GetAllDroppedPackages();
    // Erases from this call's own list of pointers; the cargo record keeps its packages.
    std::erase_if(packages, [](const auto& it) { return it->SceneName != CurrentRun::SceneName; });
    return packages;
}

bool GeneralCargoController::ContainsDroppedPackages(const IPackageDataId& identity) {
    return s_Instance && CargoData()->ContainsDroppedPackage(identity);
}

bool GeneralCargoController::HasDroppedPackageFromSource(const std::string& missionId) {
    return s_Instance && std::ranges::any_of(CargoData()->Content(), [&](const auto& package) {
               return package->State == PackageState::Dropped && package->PackageSource == missionId;
           });
}

// A package whose kind isn't found in the catalogue counts as one that the forest doesn't kill.
bool GeneralCargoController::TruckHasPackageKilledByForest() {
    return s_Instance && std::ranges::any_of(CargoData()->Content(), [](const auto& package) {
               const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(package->PackageId);
               return package->State == PackageState::OnTruck && kind && kind->IsKilledByForest;
           });
}

void GeneralCargoController::SaveCargo() {
    if (!s_Instance)
        return;
    // One that still tumbles is recorded where it left the bed, and would come back hanging there.
    DroppedPackagesController::ValidateSavedPositionOfDroppedPackages();
    SavedTexts::SaveCargo(CargoData()->ToJson());
}

// Writes the stored health into the caller's own records, since the list shares them. This has to
// come before UpdatePackages: once the stored records are replaced, the lookup would find the new
// ones and their own health.
void GeneralCargoController::ApplyCargoFromPacking(const PackageList& newContent) {
    if (!s_Instance)
        return;
    for (const auto& package : newContent)
        package->Health = CargoData()->GetPackageHealth(*package); // repacking mends nothing
    CargoData()->UpdatePackages(newContent);
    RebuildTruckCargo();
}

std::string GeneralCargoController::SnapshotCargoToJson() {
    return s_Instance ? CargoData()->ToJson() : "";
}

// An empty text is what SnapshotCargoToJson gives without a controller, so it leaves the cargo
// alone. A text that yields no record empties the cargo instead. Lists taken earlier still hold
// the old records, and edits through them no longer reach the cargo.
void GeneralCargoController::RestoreCargoFromJson(const std::string& cargoJson) {
    if (!s_Instance || cargoJson.empty())
        return;
    s_Instance->Cargo.emplace(ReadRecord<game::CargoData>(cargoJson).value_or(game::CargoData()));
    // The world and the truck follow the record, so both are brought into line only after it has
    // been replaced.
    DroppedPackagesController::RemoveNotExistingDroppedPackages();
    DroppedPackagesController::RespawnMissingDroppedPackages();
    RebuildTruckCargo();
}

// The list shares its records with the cargo, which UnpackCargoFromList needs, as it doesn't
// accept copies. Without a controller the list is empty and the overload returns at once.
void GeneralCargoController::TryUnpackSelectedPackages(const std::string& missionId) {
    TryUnpackSelectedPackages(GetPackagesForMission(missionId));
}

void GeneralCargoController::TryUnpackSelectedPackages(const PackageList& packagesToRemove) {
    if (!s_Instance)
        return;
    CargoData()->UnpackCargoFromList(packagesToRemove);
    DroppedPackagesController::RemoveNotExistingDroppedPackages();
    RebuildTruckCargo();
}

void GeneralCargoController::RemovePackage(const IPackageDataId& identity) {
    if (s_Instance)
        CargoData()->RemovePackage(identity);
}

// The data goes to the handler only as an identity. A health or pose changed in it has to be in
// the parameters too.
void GeneralCargoController::UpdatePackage(const PackageData& data, const PackageUpdateParametersHandler& parameters) {
    if (s_Instance)
        CargoData()->UpdatePackage(data, parameters);
}

void GeneralCargoController::DropPackage(const PackageData& data, const Vec3& position, const Quat& rotation) {
    if (s_Instance)
        CargoData()->DropPackage(data, LyingAt(data, position, rotation));
}

void GeneralCargoController::AbandonPackage(const PackageData& data, const Vec3& position, const Quat& rotation) {
    if (s_Instance)
        CargoData()->AbandonPackage(data, LyingAt(data, position, rotation));
}

// For a package already lying in the world that has moved. Unlike LyingAt it sets neither Health
// nor SkipRestorePosition, so the record keeps both.
void GeneralCargoController::UpdateDroppedPackage(const PackageData& data, const Vec3& position, const Quat& rotation) {
    UpdatePackage(data, {.SceneName = CurrentRun::SceneName,
                         .State = PackageState::Dropped,
                         .RealPosition = position,
                         .RealRotation = rotation});
}

void GeneralCargoController::PickupPackage(const PackageData& data) {
    if (s_Instance)
        CargoData()->PickupDroppedPackage(data);
}

std::shared_ptr<PackageData> GeneralCargoController::ReturnDroppedPackageToTruck(const IPackageDataId& identity,
                                                                                 int health, const Vec3& realPosition,
                                                                                 const Quat& realRotation) {
    // Also covers a missing controller, so CargoData() can't be null below.
    if (!ContainsDroppedPackages(identity))
        return nullptr;
    const auto package = CargoData()->GetPackage(identity);
    // A package that never had a cell, with BaseLocation still {0, -1, 0}, is marked to be placed
    // anew at the next packing. One that had a cell gets false, which undoes the true set by
    // LyingAt. SceneName isn't set, so State, not the scene, tells that the package is back.
    UpdatePackage(*package, {.State = PackageState::OnTruck,
                             .Health = health,
                             .RealPosition = realPosition,
                             .RealRotation = realRotation,
                             .SkipRestorePosition = package->BaseLocation == PackageData::UnknownBaseLocation});
    return package;
}

} // namespace game
