/*
 * Gives the saved packages of the truck their bodies, and writes the poses of those bodies back to
 * the records. RebuildCargo is the centre: it destroys the old bodies, spawns one for each known
 * record, sets down those that hover, and then deals with freezing, mass and speed.
 * CurrentPackages is the list that the other methods share; whoever changes it has to rescale the
 * masses, which depend on the whole load. Each package hangs on a pivot of its own, and records
 * hold the pivot's pose, not the model's. What ends up outside the trunk is repacked or left
 * beside the car.
 */
#include "game/cargo/CargoController.h"

#include "engine/animation/Animator.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/Drawable.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/loadout/CargoAreaMarker.h"

namespace game {

DESCRIBE(CargoController) {
    BASE(Component);
    FIELD(m_VehicleSetup);
    FIELD(m_CargoPivot);
    FIELD(m_CargoSource);
    STATE(CurrentPackages);
    OPERATION(PlayerCargo);
    OPERATION(CurrentCargoSpace);
    OPERATION(CurrentTakenSlots);
    OPERATION(LoadCargo);
}

namespace {

constexpr float TrunkVolumeTolerance = 0.05f;                       // metres on each side
constexpr float CargoMassSoftLimit = 500, CargoMassHardLimit = 650; // kg
constexpr float CargoMassExcessScale = 0.5f;

// To be called only while there is an active truck with a body.
RigidBody& TruckBody() {
    return *PlayerCar::ActiveInstance()->CarRigidbody;
}

// Empty references and packages without catalogue data take no slots.
int SlotsOf(std::span<const Ref<PackageIdentifier>> packages) {
    int slots = 0;
    for (const Ref<PackageIdentifier>& package : packages)
        slots += package && package->Package ? package->Package->TotalSlots() : 0;
    return slots;
}

// The model comes to lie at this world pose, and its pivot where it belongs to that.
void PlaceWithPivot(const PackageIdentifier& package, const Vec3& position, const Quat& rotation) {
    package.Pivot->SetPose(position + rotation * package.Package->RotationOffset, rotation);
    package.GetObject().SetLocalPose(-package.Package->RotationOffset, Quat(1, 0, 0, 0));
}

// A record keeps its pose when what it stood on is delivered, sold or lost, and the fall from there would hurt.
void SetDownWhatHovers(std::vector<Ref<PackageIdentifier>> packages) {
    constexpr float k_Clearance = 0.05f;               // a sweep overlooks what it touches at its start
    constexpr float k_HarmlessGap = 0.1f, k_Reach = 2; // metres
    const Vec3 up = TruckBody().Rotation() * k_Up;
    // From the lowest up, so that a package finds the one beneath it already in its final place.
    // The list is a copy, and the caller's order stays as it was.
    std::ranges::stable_sort(packages, {}, [](const auto& package) { return package->Pivot->LocalPosition().y; });
    for (const Ref<PackageIdentifier>& package : packages) {
        Object& pivot = *package->Pivot;
        const Vec3 recorded = pivot.LocalPosition(), raised = pivot.Position() + up * k_Clearance;
        pivot.SetPosition(raised);
        // Looks 2 metres down along the truck's own vertical, so it also works on a slope.
        const auto support = PhysicsQuery::Sweep(*package->Rigidbody(), -up, k_Reach,
                                                 {.layers = LayerMask::Of(Layer::Packages, Layer::Trunk)});
        // A package 0.4 m above its support measures 0.45 m from the raised position and goes down
        // by that much. One 0.08 m above measures 0.13 m and returns to its recorded place, as
        // does one with nothing below it within reach.
        if (support && support->distance > k_Clearance + k_HarmlessGap)
            pivot.SetPosition(raised - up * support->distance);
        else
            pivot.SetLocalPosition(recorded);
    }
}

} // namespace

void CargoController::OnCreate() {
    // Only registers: the work waits for the initializer to reach this layer.
    Core::GameInitializer::Register(Core::InitLayer::CargoController, {this, &CargoController::Initialize});
}

// Nothing is repacked yet: a package put on the ground now would be spawned again with those that were saved there.
void CargoController::Initialize() {
    GeneralMediator::PlayerSetupChanged.Subscribe(this, &CargoController::ApplyCargoOffset);
    // The offset comes before the rebuild, because packages are spawned below this object and
    // would be moved along with it.
    ApplyCargoOffset(m_VehicleSetup);
    RecolorTrunk();
    RebuildCargo(false);
}

void CargoController::OnDestroy() {
    GeneralMediator::PlayerSetupChanged.UnsubscribeAllOf(this);
}

void CargoController::ApplyCargoOffset(Ref<PlayerSetup> setup) {
    const Ref<CargoSpaceSettings> bed = setup ? setup->Configuration.CargoSpace : nullptr;
    // Without a cargo space the former offset and mesh stay in use.
    if (!bed)
        return;
    if (GetObject().LocalPosition() != bed->CargoOffset) // writing it teleports the whole load
        GetObject().SetLocalPosition(bed->CargoOffset);
    if (bed->BodyCargoMesh && setup->MainCarCollider)
        setup->MainCarCollider->SetMesh(bed->BodyCargoMesh);
}

Ref<CargoController> CargoController::PlayerCargo() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck && truck->CargoControllerTransform() ? truck->CargoControllerTransform()->Get<CargoController>()
                                                      : nullptr;
}

// The controller of the packing view, which is null while no such view is active.
Ref<CargoController> CargoController::PackingCargo() {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    return packing ? packing->CargoController : nullptr;
}

Ref<PlayerSetup> CargoController::CarSetup() const {
    return PlayerCar::ActiveSetup();
}

Ref<CargoSpaceSettings> CargoController::CurrentCargoSpace() const {
    return CarSetup() ? CarSetup()->Configuration.CargoSpace : nullptr;
}

Ref<Collider> CargoController::FindTrunkVolume() const {
    if (CarSetup())
        for (const Ref<CargoAreaMarker>& marker : CarSetup()->GetObject().FindAllInChildren<CargoAreaMarker>())
            if (!marker->IsMarkedForDestruction && marker->StickyCargoVolume)
                return marker->StickyCargoVolume;
    return nullptr;
}

bool CargoController::IsFullyEnclosed() const {
    return CurrentCargoSpace() && CurrentCargoSpace()->IsFullyEnclosed;
}

int CargoController::TotalSlots() const {
    return CurrentCargoSpace() ? CurrentCargoSpace()->TotalSlots() : 0;
}

PackageList CargoController::TruckPackages() const {
    return GeneralCargoController::GetPackagesOnTruck();
}

int CargoController::CurrentTakenSlots() const {
    return SlotsOf(CurrentPackages);
}

// Counts what hangs below this object, whether or not it is in CurrentPackages.
int CargoController::CurrentPackingTakenSlots() const {
    return SlotsOf(GetObject().FindAllInChildren<PackageIdentifier>());
}

void CargoController::LoadCargo() {
    RecolorTrunk();
    RebuildCargo(false);
    // Needs the rebuilt bodies, since it compares their colliders with the trunk.
    RepackPackagesOutsideTrunk();
}

void CargoController::RecolorTrunk() const {
    if (m_VehicleSetup)
        m_VehicleSetup->RecolorAddedElementsToCurrentBrighness(
            PackagesDatabase::GetMaterialReplacements(m_VehicleSetup->CarBrightness));
}

void CargoController::RebuildCargo(bool freezeCargo) {
    // Runs before the checks, so a controller that isn't for gameplay, or has no truck, ends up
    // empty. In that case OnCargoRebuilt isn't raised.
    ClearCargo();
    if (!IsGameplaySource(m_CargoSource) || !CarSetup())
        return;
    ++s_RebuildSerial;
    BringPivotToTruck();
    // A record whose kind is unknown yields null and is left out of the list, but the record
    // itself stays.
    for (const auto& record : TruckPackages())
        if (const auto package = SpawnPackageFromData(*record, CarSetup()->CarBrightness, IsFullyEnclosed()))
            CurrentPackages.push_back(package);
    // The packages are still kinematic from SpawnPackage, so they can be moved before the next
    // step may let them fall.
    SetDownWhatHovers(CurrentPackages);
    SetPhysicsFreeze(freezeCargo);
    RescaleCargoMass();
    // Freed packages take on the truck's speed, or a moving truck would drive away from under
    // them.
    if (!freezeCargo)
        for (const Ref<PackageIdentifier>& package : CurrentPackages) {
            package->Rigidbody()->SetVelocity(TruckBody().Velocity());
            package->SyncVelocityTracking();
        }
    // Comes last, so that listeners find the load complete.
    OnCargoRebuilt.Raise(*this);
}

// What has become a dropped package has left its pivot, and belongs to the world.
void CargoController::ClearCargo() {
    // The list is emptied before anything is destroyed, so code called meanwhile doesn't come
    // across packages that are about to go.
    for (const Ref<PackageIdentifier>& package : std::exchange(CurrentPackages, {}))
        if (package && (package->Pivot || !GeneralCargoController::ContainsDroppedPackages(package->PackageDataId())))
            package->DestroyPackage();
}

// To the body, not its object: at speed the interpolated pose lags by a good part of a cell.
void CargoController::BringPivotToTruck() const {
    if (m_CargoPivot)
        m_CargoPivot->SetPose(TruckBody().Position(), TruckBody().Rotation());
}

CargoController::SpawnedPackage CargoController::SpawnPackage(Ref<PackageInfo> info, bool interpolatePositions,
                                                              SceneBrightnessLevel brightness) {
    // The pivot stands where the package turns, and the model hangs from it, shifted back by
    // RotationOffset. With an offset of 0.5 upwards, the model's origin lies 0.5 below the pivot.
    const Ref<Object> pivot = Object::Create(info->PackageObject->Name() + "_pivot", &GetObject());
    pivot->SetActive(false); // it wakes as what it is: the tracker tells a stage's package by its layer
    const Ref<Object> model = info->PackageObject->Copy(pivot);
    model->SetLocalPosition(-info->RotationOffset);
    model->SetLocalScale(Vec3(1));
    if (m_CargoSource == CargoSource::Packing)
        model->SetLayer(Layer::Packing3D);
    // The pivot is still inactive, so the searches here and below have to include inactive
    // objects.
    if (const auto package = pivot->FindInChildren<PackageIdentifier>(Search::IncludeInactive))
        package->Package = info;
    if (const auto body = pivot->FindInChildren<RigidBody>(Search::IncludeInactive)) {
        // Held still until the caller has placed it and decides that it may move.
        body->SetKinematic(true);
        body->SetInterpolates(interpolatePositions);
    }
    pivot->SetActive(true);
    // After the activation, because the search for drawables in there doesn't ask for inactive
    // ones.
    ApplyBrightnessMaterials(*pivot, brightness);
    return {pivot, model};
}

Ref<PackageIdentifier> CargoController::SpawnPackageFromData(const PackageData& record, SceneBrightnessLevel brightness,
                                                             bool hideRenderers) {
    const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(record.PackageId);
    if (!kind) {
        Log::Warning("[CARGO] Package [{}] is not in the catalogue, and gets no body.", record.PackageId);
        return nullptr;
    }
    const auto [pivot, model] = SpawnPackage(kind, true, brightness);
    // A rotation needs unit length, which stored numbers may miss slightly.
    pivot->SetLocalPose(record.RealPosition, glm::normalize(record.RealRotation));
    if (hideRenderers)
        HidePackageVisuals(*model);
    // The identifier has to be on the root of the catalogue's object, as it is looked up only
    // there.
    const Ref<PackageIdentifier> package = model->Get<PackageIdentifier>();
    package->UpdateSource(record.PackageSource, record.PackageCounterId);
    package->UpdateHealth(record.Health);
    package->Pivot = pivot;
    return package;
}

// Materials that have no replacement for this brightness stay as they are.
void CargoController::ApplyBrightnessMaterials(Object& root, SceneBrightnessLevel level) {
    const auto& replacements = PackagesDatabase::GetMaterialReplacements(level);
    for (const auto& drawable : root.FindAllInChildren<Drawable>())
        for (Ref<Material>& material : drawable->materials)
            if (const auto found = replacements.find(material); found != replacements.end())
                material = found->second;
}

// Only the looks go: colliders and bodies stay, so hidden packages still have weight and still
// collide.
void CargoController::HidePackageVisuals(Object& root) {
    for (const Ref<Animator>& animator : root.FindAllInChildren<Animator>(Search::IncludeInactive))
        animator->SetEnabled(false);
    for (const Ref<Drawable>& drawable : root.FindAllInChildren<Drawable>(Search::IncludeInactive))
        drawable->SetEnabled(false);
}

void CargoController::HidePackageIfEnclosed(Ref<PackageIdentifier> package) const {
    if (package && IsFullyEnclosed())
        HidePackageVisuals(package->GetObject());
}

void CargoController::SetPhysicsFreeze(bool isFrozen) const {
    for (const Ref<PackageIdentifier>& package : CurrentPackages)
        if (package && package->Rigidbody())
            package->Rigidbody()->SetKinematic(isFrozen);
}

// 600 kg count as 550, since only half of what exceeds 500 is added. From 800 kg on, the result
// stays at 650.
float CargoController::GetEffectiveCargoMass(float totalMass) {
    if (totalMass <= CargoMassSoftLimit)
        return totalMass;
    return std::min(CargoMassHardLimit, CargoMassSoftLimit + (totalMass - CargoMassSoftLimit) * CargoMassExcessScale);
}

// Always from the catalogue's masses, so that it never compounds.
void CargoController::RescaleCargoMass() const {
    if (!IsGameplaySource(m_CargoSource))
        return;
    float total = 0;
    // Goes by the catalogue's physical mass of each package, including those that have lost their
    // pivot.
    for (const Ref<PackageIdentifier>& package : CurrentPackages)
        total += package ? package->Package->PhysicalMass() : 0;
    // At 600 kg the scale is 550 / 600, or about 0.917, so a body of 30 kg weighs 27.5. An empty
    // or weightless load gets 1, which avoids a division by zero.
    const float scale = total > 0 ? GetEffectiveCargoMass(total) / total : 1;

    for (const Ref<PackageIdentifier>& package : CurrentPackages) {
        if (!package || !package->Pivot)
            continue;
        const auto authored = package->Package->PackageObject->FindAllInChildren<RigidBody>(Search::IncludeInactive);
        const auto spawned = package->Pivot->FindAllInChildren<RigidBody>(Search::IncludeInactive);
        // Pairs the bodies by their order, which relies on the copy having the same structure as
        // the catalogue's object. If the counts differ, the surplus keeps its mass.
        for (size_t i = 0; i < std::min(authored.size(), spawned.size()); ++i)
            spawned[i]->SetMass(scale * authored[i]->Mass());
    }
}

void CargoController::RemoveCurrentPackage(const IPackageDataId& identity) {
    // Takes the package off the list without destroying it; that is left to the caller.
    std::erase_if(CurrentPackages,
                  [&](Ref<PackageIdentifier> package) { return package && package->Compare(identity); });
    // With less on board, the rest may get back some of the mass that the limit took from it.
    RescaleCargoMass();
}

// Turns a model's pose relative to the car into the pivot's pose relative to this object, which is
// the form that records use. Without rotation, a model at (0, 1.5, -2) with an offset of (0, 0.25,
// 0) has its pivot at (0, 1.75, -2); with this object at (0, 1, -2), the stored position is (0,
// 0.75, 0).
PositionWithRotation CargoController::GetStoredPoseForCarLocalPose(const PackageInfo& info,
                                                                   const PositionWithRotation& carLocalPose) const {
    const Vec3 pivot = carLocalPose.Position + carLocalPose.Rotation * info.RotationOffset;
    const Quat toController = Inverse(GetObject().LocalRotation());
    return {toController * (pivot - GetObject().LocalPosition()), toController * carLocalPose.Rotation};
}

Ref<PackageIdentifier> CargoController::AdoptReturnedPackage(const PackageData& record, const Vec3& worldPosition,
                                                             const Quat& worldRotation, const Vec3& velocity,
                                                             const Vec3& angularVelocity) {
    // The renderers stay on even for an enclosed bed; HidePackageIfEnclosed can switch them off
    // later. An unknown kind gives null here too.
    const Ref<PackageIdentifier> package =
        IsGameplaySource(m_CargoSource) ? SpawnPackageFromData(record, CarSetup()->CarBrightness, false) : nullptr;
    if (!package)
        return nullptr;
    RigidBody& body = *package->Rigidbody();
    body.SetInterpolates(false);
    // The order matters: the body is placed while it is kinematic, then freed, and only then given
    // its speeds, which a kinematic body wouldn't follow.
    PlaceWithPivot(*package, worldPosition, worldRotation);
    body.SetKinematic(false);
    body.SetVelocity(velocity);
    body.SetAngularVelocity(angularVelocity);
    package->SyncVelocityTracking();
    CurrentPackages.push_back(package);
    // Only after the package is on the list, so that its own mass counts towards the limit.
    RescaleCargoMass();
    return package;
}

void CargoController::SaveCurrentCargoPositions() {
    // World poses are noted before the pivot moves, because moving it would carry the packages
    // along. Those without a pivot no longer belong to the load and are passed over.
    std::vector<std::pair<Ref<PackageIdentifier>, PositionWithRotation>> lying;
    for (const Ref<PackageIdentifier>& package : CurrentPackages)
        if (package && package->Pivot)
            lying.emplace_back(package, package->WorldPose());
    BringPivotToTruck();
    for (const auto& [package, pose] : lying) {
        // Each package goes back to where it was in the world, so its local pose is now measured
        // from the truck's physical position and not from a lagging one.
        PlaceWithPivot(*package, pose.Position, pose.Rotation);
        // A package on its way back is put in place like the others, but its record isn't touched
        // until it has arrived.
        if (!package->IsReturningToTrunk)
            GeneralCargoController::UpdatePackage(package->PackageDataId(),
                                                  {.State = PackageState::OnTruck,
                                                   .RealPosition = package->Pivot->LocalPosition(),
                                                   .RealRotation = package->Pivot->LocalRotation()});
    }
}

void CargoController::RepackPackagesOutsideTrunk() {
    // Without a trunk volume there is nothing to compare with, and the load stays as it is.
    const Ref<Collider> volume = IsGameplaySource(m_CargoSource) ? FindTrunkVolume() : nullptr;
    if (!volume)
        return;
    const Bounds trunk = volume->WorldBounds().Grown(TrunkVolumeTolerance);
    PackageList outside;
    for (const Ref<PackageIdentifier>& package : CurrentPackages) {
        const Ref<Collider> collider = package ? package->Get<Collider>() : nullptr;
        // Touching the enlarged box at all is enough to count as inside. A package without a
        // collider can't be judged and is left alone.
        if (!collider || collider->WorldBounds().Overlaps(trunk))
            continue;
        // Only packages that still have a record can be repacked or put down, as both work from
        // records.
        if (const auto record = GeneralCargoController::CargoData()->GetPackage(package->PackageDataId())) {
            Log::Warning("[CARGO] Package [{}] from {} spawned outside the trunk volume at {} (cargo space: {}), "
                         "repacking.",
                         record->PackageId, record->PackageSource, record->RealPosition,
                         CarSetup()->GetPartName(CarPartType::CargoSpace));
            outside.push_back(record);
        }
    }
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    // Packing anew is tried first. If there is no packing view, or it finds no solution, just the
    // packages found outside are put down at the car.
    if (!outside.empty() && !(packing && packing->TryAutopackCurrentCargo()))
        DroppedPackagesController::SpawnAbandonedPackagesAtCar(outside, nullptr);
}

} // namespace game
