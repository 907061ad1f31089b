/*
 * Keeps the package objects lying in the scene in step with the cargo record held by
 * GeneralCargoController. Recorded and abandoned packages are built by CreateFrozen, while one
 * that falls off the truck is recorded and listed by RegisterDroppedPackage. A pickup passes
 * through two queues: OnLateFrame hands waiting packages to the packing view and takes them off
 * the list, and their objects stay until ClearDroppedPackagesReadyToPickup. The static operations
 * share s_Instance, which OnCreate sets. List entries can be null, so the loops test for that.
 */
#include "game/cargo/dropped/DroppedPackagesController.h"

#include "engine/physics/PhysicsQuery.h"
#include "engine/scene/SplineContainer.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/dropped/TruckReach.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/progression/ContentManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/Turn.h"

namespace game {

DESCRIBE(DroppedPackagesController) {
    BASE(Component);
    FIELD(m_Road);
    OPERATION(GetCargo);
}

namespace {

// On the ground, wherever that is.
PositionWithRotation GetAbandonedSpawnPose(int index, Ref<Object> dropZone) {
    constexpr float k_Tail = 2.25f, k_BehindTheTail = 2; // metres
    constexpr float k_Above = 1.5f, k_Below = 4;         // in which ground is looked for
    const Object& base = dropZone ? *dropZone : PlayerCar::ActiveInstance()->GetObject();
    const Vec2 cell =
        Vec2(DroppedPackagesController::GetAbandonedGridCell(index)) * DroppedPackagesController::AbandonedGridSpacing;
    // Without a drop zone the middle cell lies 4.25 m behind the truck's origin. Index 14 is cell
    // (2, 1), so it comes 1.2 m to the right and 3.65 m back.
    const Vec3 offset(cell.x, 0, cell.y - (dropZone ? 0 : k_Tail + k_BehindTheTail));
    Vec3 spot = base.Position() + base.DirectionToWorld(offset);
    // The ray runs from 1.5 m above the spot to 4 m below it. Without a hit the spot keeps the
    // height it got from the base.
    if (const auto ground = PhysicsQuery::Ray(spot + k_Up * k_Above, -k_Up, k_Above + k_Below,
                                              {.layers = LayerMask::Of(Layer::Default, Layer::Ground)}))
        spot.y = ground->point.y;
    return {spot, FromEuler(0, base.Euler().y, 0)};
}

void ForgetAndDestroy(const IPackageDataId& identity, Ref<Object> package) {
    for (const Ref<CargoController>& cargo : {CargoController::PackingCargo(), CargoController::PlayerCargo()})
        if (cargo)
            cargo->RemoveCurrentPackage(identity);
    if (package)
        package->Destroy();
}

// Unlike ForgetAndDestroy, which is given its object, this searches the truck's packages for the
// identity. The entry is removed after the loop, so that the list isn't changed while it is
// walked.
void DestroyBodyOnTruck(const IPackageDataId& identity) {
    const Ref<CargoController> cargo = CargoController::PlayerCargo();
    if (!cargo)
        return;
    for (const Ref<PackageIdentifier>& package : cargo->CurrentPackages)
        if (package && package->Compare(identity))
            package->DestroyPackage();
    cargo->RemoveCurrentPackage(identity);
}

} // namespace

void DroppedPackagesController::OnCreate() {
    s_Instance = this;
    Core::GameInitializer::Register(Core::InitLayer::DroppedPackages, &RespawnMissingDroppedPackages);
}

const std::vector<Ref<DroppedPackageController>>& DroppedPackagesController::GetCargo() {
    // Callers get a reference to the live list, so they must not add or remove packages while they
    // walk it. The static empty list gives them something to refer to when there is no controller.
    static const std::vector<Ref<DroppedPackageController>> none;
    return s_Instance ? s_Instance->m_DroppedPackages : none;
}

bool DroppedPackagesController::ContainsPackage(const IPackageDataId& identity) {
    return std::ranges::any_of(GetCargo(), [&](Ref<DroppedPackageController> package) {
        if (!package)
            Log::Warning("MISSING PACKAGE in DROPPED PACKAGES");
        else if (!package->PackageIdentifier())
            Log::Warning("MISSING PACKAGE IDENTIFIER in DROPPED PACKAGES");
        return package && package->Compare(identity);
    });
}

void DroppedPackagesController::RemovePackage(const IPackageDataId& identity) {
    if (s_Instance)
        std::erase_if(s_Instance->m_DroppedPackages,
                      [&](Ref<DroppedPackageController> package) { return package && package->Compare(identity); });
}

void DroppedPackagesController::ApplyParent(Object& package) {
    if (s_Instance)
        package.SetParent(&s_Instance->GetObject());
}

void DroppedPackagesController::RegisterDroppedPackage(DroppedPackageController& package) {
    if (!s_Instance)
        return;
    // The package must have its identifier by now, as it is read without a test. Existing entries
    // aren't looked for, so a second call would list the package twice.
    const PositionWithRotation pose = package.PackageIdentifier()->WorldPose();
    GeneralCargoController::DropPackage(package.ToDataWithHealth(), pose.Position, pose.Rotation);
    s_Instance->m_DroppedPackages.push_back(&package);
}

std::optional<Vec3> DroppedPackagesController::BetterPlaceFor(const Vec3& place, bool canStay) {
    const Ref<SplineContainer> road = s_Instance ? s_Instance->m_Road : nullptr;
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Without a road or a truck, reach can't be judged, so the answer is none even if canStay is
    // false.
    if (!road || !truck)
        return std::nullopt;
    // A package that can stay is tested where it lies, another one at the clear spot beside it. If
    // a truck gets there, the first yields no result, meaning that it stays, and the second yields
    // that spot. Out of reach, or with no clear spot, both end up at the roadside.
    const std::optional<Vec3> spot = canStay ? place : TruckReach::Beside(place);
    if (spot && TruckReach::Includes(*spot, *road, truck->GetObject().Position()))
        return canStay ? std::nullopt : spot;
    return TruckReach::Roadside(place, *road);
}

void DroppedPackagesController::SpawnPackage(const PackageData& record) {
    if (const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(record.PackageId))
        CreateFrozen(kind, record, {record.RealPosition, glm::normalize(record.RealRotation)});
    else
        Log::Warning("[DROPPED_PACKAGE] Missing asset for instantiating dropped package: {}", record.PackageId);
}

void DroppedPackagesController::SpawnAbandonedPackagesAtCar(const PackageList& abandoned, Ref<Object> dropZone) {
    // The index also advances past a record that can't be spawned, which leaves its cell empty.
    if (s_Instance)
        for (int index = 0; const auto& record : abandoned)
            s_Instance->SpawnAbandonedPackage(*record, index++, dropZone);
}

void DroppedPackagesController::SpawnAbandonedPackage(const PackageData& record, int index, Ref<Object> dropZone) {
    const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(record.PackageId);
    if (!kind)
        return Log::Warning("[ABANDONED_PACKAGE] Missing asset for instantiating abandoned package: {}",
                            record.PackageId);
    // An unknown kind has returned by now, with the truck and the record unchanged. The body on
    // the truck goes before its copy is made, so that one identity doesn't have two bodies.
    // AbandonPackage must record the new pose, since CreateFrozen writes nothing to the record.
    const PositionWithRotation spot = GetAbandonedSpawnPose(index, dropZone);
    DestroyBodyOnTruck(record);
    GeneralCargoController::AbandonPackage(record, spot.Position, spot.Rotation);
    CreateFrozen(kind, record, spot)->SkipPickupDelay();
}

// Ring r holds the 8r indices from (2r - 1)²; it begins far left and runs clockwise.
Vec2i DroppedPackagesController::GetAbandonedGridCell(int index) {
    if (index < 1)
        return {0, 0};
    int ring = 1;
    // Ring r ends just before (2r + 1)², so index 8 is still in ring 1 and index 9 opens ring 2.
    while ((2 * ring + 1) * (2 * ring + 1) <= index)
        ++ring;
    // Splits the position within the ring into a side and a step along it, with 2r cells to a
    // side. Index 12 is at position 3 of ring 2, so it has side 0 and step 3, which gives cell (1,
    // 2).
    const auto [side, step] = std::div(index - (2 * ring - 1) * (2 * ring - 1), 2 * ring);
    // Far, right, near and left side. Each stops one cell before the next corner, which belongs to
    // the following side, so no cell comes twice.
    const Vec2i sides[] = {{step - ring, ring}, {ring, ring - step}, {ring - step, -ring}, {-ring, step - ring}};
    return sides[side];
}

Ref<DroppedPackageController> DroppedPackagesController::CreateFrozen(Ref<PackageInfo> kind, const PackageData& record,
                                                                      const PositionWithRotation& pose) {
    const Ref<Object> model = kind->PackageObject->Copy(pose.Position, pose.Rotation, &GetObject());
    if (const Ref<PlayerSetup> truck = PlayerCar::ActiveSetup())
        CargoController::ApplyBrightnessMaterials(*model, truck->CarBrightness);
    // Kind, source, counter and health are filled in before InitAsRecorded gets the identifier and
    // before the package enters the list, where it is looked up by identity.
    const Ref<PackageIdentifier> package = model->Get<PackageIdentifier>();
    package->Package = kind;
    package->UpdateSource(record.PackageSource, record.PackageCounterId);
    package->UpdateHealth(record.Health);
    package->MarkAsSpawnedOutsideTrunk();

    const Ref<DroppedPackageController> dropped = model->Add<DroppedPackageController>();
    dropped->InitAsRecorded(package);
    m_DroppedPackages.push_back(dropped);
    return dropped;
}

void DroppedPackagesController::RegisterAsReadyToPickUp(const PackageData& record, Ref<Object> package) {
    if (s_Instance)
        s_Instance->m_PackagesToPickUp.push_back({record, package});
}

// What is frozen holds nothing, so a spilt load waits for its last package and freezes at once. Then they find their
// places from the bottom up, one in a frame, for it takes up to 3 ms to find out whether a truck gets there.
void DroppedPackagesController::OnFrame() {
    Ref<DroppedPackageController> lowest;
    for (const Ref<DroppedPackageController>& package : m_DroppedPackages) {
        if (!package || !package->IsFreezingDue() || IsWaitingForOthers(*package))
            continue;
        package->Freeze();
        if (!lowest || package->GetObject().Position().y < lowest->GetObject().Position().y)
            lowest = package;
    }
    if (lowest)
        lowest->FindItsPlace();
}

bool DroppedPackagesController::IsWaitingForOthers(const DroppedPackageController& package) const {
    constexpr float k_Spill = 8; // m
    // Only packages that are freezing but not yet due hold others up. The one that asks is due, so
    // it can't wait for itself. An undue package 7 m away delays it, one 9 m away doesn't.
    return std::ranges::any_of(m_DroppedPackages, [&](const Ref<DroppedPackageController>& other) {
        return other && other->IsFreezing() && !other->IsFreezingDue() &&
               Distance(other->GetObject().Position(), package.GetObject().Position()) < k_Spill;
    });
}

void DroppedPackagesController::OnLateFrame() {
    if (m_PackagesToPickUp.empty() || !Turn::IsRoadFree())
        return;
    // The queue is emptied first, so a package registered meanwhile waits for a later session. The
    // move comes last, because the two calls before it still read the record.
    for (PickedUp& package : std::exchange(m_PackagesToPickUp, {})) {
        PackingViewManager::RegisterDroppedPackage(package.record);
        RemovePackage(package.record);
        m_DroppedPackagesToClear.push_back(std::move(package));
    }
    if (const auto progression = ContentManager::ProgressionLogic())
        progression->ReportMissionHandicap(MissionHandicapType::PerfectPackingFailed);
    PackingViewManager::ActiveInstance()->ShowPackingView(true);
}

void DroppedPackagesController::ClearDroppedPackagesReadyToPickup() {
    if (!s_Instance)
        return;
    for (const auto& [record, object] : std::exchange(s_Instance->m_DroppedPackagesToClear, {})) {
        GeneralCargoController::PickupPackage(record);
        ForgetAndDestroy(record, object);
    }
}

void DroppedPackagesController::ValidateSavedPositionOfDroppedPackages() {
    for (const Ref<DroppedPackageController>& package : GetCargo())
        if (package)
            package->RecordPose();
}

void DroppedPackagesController::RespawnMissingDroppedPackages() {
    if (!s_Instance)
        return;
    PackageList records = GeneralCargoController::GetDroppedPackagesForCurrentScene();
    // What lies on another one needs that below it.
    std::ranges::stable_sort(records, {}, [](const auto& record) { return record->RealPosition.y; });
    // Asking the list first lets this run repeatedly without spawning a second object for a
    // package that is already there.
    for (const auto& record : records)
        if (!ContainsPackage(*record))
            s_Instance->SpawnPackage(*record);
}

void DroppedPackagesController::RemoveNotExistingDroppedPackages() {
    if (!s_Instance)
        return;
    // The list is rebuilt in its old order from the packages that the record still holds. The
    // others lose their cargo entries and their object, and null entries drop out.
    for (const Ref<DroppedPackageController>& package : std::exchange(s_Instance->m_DroppedPackages, {})) {
        if (package && GeneralCargoController::ContainsDroppedPackages(package->ToData()))
            s_Instance->m_DroppedPackages.push_back(package);
        else if (package)
            ForgetAndDestroy(package->ToData(), &package->GetObject());
    }
}

void DroppedPackagesController::GetPackagesAbleToReturnToTrunk(std::vector<Ref<DroppedPackageController>>& result) {
    result.clear();
    for (const Ref<DroppedPackageController>& package : GetCargo())
        if (package && package->CanReturnToTrunk())
            result.push_back(package);
}

std::optional<DroppedPackagesController::Return>
DroppedPackagesController::TryReturnToTrunk(Ref<DroppedPackageController> dropped) {
    const Ref<CargoController> cargo = CargoController::PlayerCargo();
    if (!s_Instance || !cargo || !dropped || !dropped->CanReturnToTrunk())
        return std::nullopt;
    const PackageIdentifier& fallen = *dropped->PackageIdentifier();
    std::vector<PositionWithRotation> path = fallen.GenerateReturnToTrunkPath();
    // The path ends at the resting pose in the car's space, from which the cargo derives the pose
    // to store. The path must therefore hold at least one pose.
    const PositionWithRotation stored = cargo->GetStoredPoseForCarLocalPose(*fallen.Package, path.back());
    // The record changes before any object does. If it gives nothing back, the package simply
    // stays on the ground.
    const auto record = GeneralCargoController::ReturnDroppedPackageToTruck(fallen.PackageDataId(), fallen.CurrentHP(),
                                                                            stored.Position, stored.Rotation);
    if (!record)
        return std::nullopt;

    const auto [position, rotation] = fallen.WorldPose();
    const Ref<RigidBody> body = fallen.Rigidbody();
    const Ref<PackageIdentifier> adopted = cargo->AdoptReturnedPackage(
        *record, position, rotation, body ? body->Velocity() : Vec3(0), body ? body->AngularVelocity() : Vec3(0));
    // Takes the change of the record back: the package counts as dropped again, at the pose it
    // had. Its object and its list entry haven't been touched yet.
    if (!adopted) {
        GeneralCargoController::DropPackage(*record, position, rotation);
        return std::nullopt;
    }
    RemovePackage(*record);
    dropped->GetObject().Destroy();
    if (!body)
        PlayerCar::ActiveInstance()->UpdateWheelCollisionNow();
    return Return{adopted, std::move(path)};
}

} // namespace game
