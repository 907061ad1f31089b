/*
 * Runs a package's life outside the truck. On its first frame it is registered and gets its
 * prompt; each frame then advances the pickup delay and, once begun, the freezing countdown.
 * Freeze and FindItsPlace are called from outside when that is due, in this order. The prompt, or
 * a neighbour's prompt, ends in PickUp, which hands the package over together with its health.
 */
#include "game/cargo/dropped/DroppedPackageController.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/prompts/PromptConditions.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"

namespace game {

DESCRIBE(DroppedPackageController) {
    BASE(Component);
    OPERATION(PackageId);
    OPERATION(CurrentHealth);
    OPERATION(IsFrozen);
    OPERATION(IsPickable);
}

namespace {

Bounds BoundsOf(const Object& package) {
    Bounds bounds;
    for (const Ref<Collider>& collider : package.GetAll<Collider>())
        bounds.Include(collider->WorldBounds());
    return bounds;
}

// Upright, with its middle there: a long one's origin is near its end.
void StandAt(Object& package, const Vec3& place) {
    package.SetPose(place, FromEuler(0, package.Euler().y, 0));
    // Measured after the turn, which moves the middle. If the place is at x = 10 and the middle
    // comes out at 10.8, the origin goes to 9.2. The height isn't corrected.
    const Vec3 aside = place - BoundsOf(package).Center();
    package.SetPosition(place + Vec3(aside.x, 0, aside.z));
}

// It may be recorded in the air, or where it left the truck. Returns whether it can stay there.
bool SetDown(Object& package) {
    constexpr float k_Gap = 0.1f, k_Breadth = 0.4f, k_Furthest = 50; // m
    const std::vector<Ref<Collider>> own = package.GetAll<Collider>();
    const Bounds bounds = BoundsOf(package);
    const Vec3 place = bounds.Center();
    // Its own colliders are left out, or the cast from its middle would hit the package itself.
    const auto base = PhysicsQuery::Sphere(
        place, k_Breadth / 2, -k_Up, k_Furthest,
        {.layers = LayerMask::Of(Layer::Ground, Layer::Obstacles, Layer::Scenery, Layer::Vehicle), .leaveOut = own});
    // It may lie on another one with any part. What lies there already is frozen into triggers.
    const Vec3 plate = (bounds.max - bounds.min) * Vec3(0.4f, 0, 0.4f) + Vec3(0, 0.01f, 0);
    // Starts at the top of the package, so that one it is partly sunk into is found as well.
    const auto heap = PhysicsQuery::Box(
        {place.x, bounds.max.y, place.z}, plate, Quat(1, 0, 0, 0), -k_Up, k_Furthest,
        {.layers = LayerMask::Of(Layer::Packages, Layer::DroppedPackage), .hitTriggers = true, .leaveOut = own});
    // The higher surface carries it: with the ground at 0.9 and another package at 1.2, it goes to
    // 1.2.
    const auto& below = heap && (!base || heap->point.y > base->point.y) ? heap : base;
    // It is only ever lowered, and only across a gap of more than 0.1 m. With its underside at 2.0
    // it stays above ground at 1.95, but goes down to 1.5.
    if (below && below->point.y < bounds.min.y - k_Gap)
        StandAt(package, {place.x, below->point.y, place.z});
    // The truck drives away and a fence breaks, also under a heap.
    return !base || !(base->collider->Body() || base->collider->GetObject().GetLayer() == Layer::Scenery);
}

} // namespace

// Being marked as registered keeps the first frame from removing and adding its entry again.
void DroppedPackageController::InitAsRecorded(Ref<game::PackageIdentifier> package) {
    Init(package);
    Freeze();
    FindItsPlace();
    m_IsRegistered = true;
}

void DroppedPackageController::RegisterNow() {
    if (std::exchange(m_IsRegistered, true))
        return;
    // An entry with the same identity is removed first, so that the new one takes its place.
    DroppedPackagesController::RemovePackage(ToData());
    DroppedPackagesController::RegisterDroppedPackage(*this);
}

int DroppedPackageController::CurrentHealth() const {
    return m_PackageIdentifier ? m_PackageIdentifier->CurrentHP() : 0;
}

PackageData DroppedPackageController::ToData() const {
    return m_PackageIdentifier ? m_PackageIdentifier->PackageDataId() : PackageData();
}

// ToData carries the identity alone, so the current health has to be filled in here.
PackageData DroppedPackageController::ToDataWithHealth() const {
    PackageData record = ToData();
    record.Health = CurrentHealth();
    return record;
}

bool DroppedPackageController::Compare(const IPackageDataId& other) const {
    return m_PackageIdentifier && m_PackageIdentifier->Compare(other);
}

bool DroppedPackageController::IsPickable() const {
    return m_Prompt.isVisible && m_Prompt.isTouched && ReadyToPickup() && !m_AlreadyPickedUp;
}

bool DroppedPackageController::CanReturnToTrunk() const {
    return !m_AlreadyPickedUp && m_PackageIdentifier && m_PackageIdentifier->CanReturnToTrunk();
}

void DroppedPackageController::OnFirstFrame() {
    RegisterNow();
    GetObject().SetLayer(Layer::DroppedPackage);
    m_Prompt.popup = UIPickupDroppedPackage::Create(GetObject(), {this, &DroppedPackageController::OnPopupInteraction});
}

void DroppedPackageController::OnFrame() {
    // The pickup delay runs in real time, also while the game is slowed; the freezing countdown
    // below follows game time.
    m_TimeOutOfTheCar += Clock::UnscaledFrameTime();
    if (m_FreezingTime)
        *m_FreezingTime += Clock::FrameTime();
    m_Prompt.isSlowEnough = PromptConditions::IsTruckSlowEnough();
    m_Prompt.isReady = ReadyToPickup();
    m_Prompt.LookFor(GetObject());
    m_Prompt.Refresh();
}

// Works once; further calls return at the flag. Without its body the package no longer falls, and
// as a trigger it no longer blocks the truck.
void DroppedPackageController::Freeze() {
    if (std::exchange(m_IsFrozen, true))
        return;
    if (const Ref<RigidBody> body = Get<RigidBody>())
        body->Destroy();
    for (const Ref<Collider>& collider : GetObject().GetAll<Collider>())
        collider->SetTrigger(true);
    // Comes after the colliders have changed, so that the wheels are updated against the new
    // state.
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->UpdateWheelCollisionNow();
}

void DroppedPackageController::FindItsPlace() {
    m_FreezingTime.reset();
    const bool canStay = SetDown(GetObject());
    // canStay tells the controller whether the surface below will last. If it names no other
    // place, the package stays where it was set down.
    if (const std::optional<Vec3> place = DroppedPackagesController::BetterPlaceFor(GetObject().Position(), canStay))
        StandAt(GetObject(), *place);
    RecordPose(); // or it would come back where it left the truck
}

// Needs the package given to Init; unlike the getters above, it doesn't check for one.
void DroppedPackageController::RecordPose() const {
    const PositionWithRotation pose = m_PackageIdentifier->WorldPose();
    GeneralCargoController::UpdateDroppedPackage(ToData(), pose.Position, pose.Rotation);
}

// Contact is ignored until the pickup delay is over and again after the pickup; the prompt then
// keeps its last value.
void DroppedPackageController::ValidateCollisionWithCar(bool isCollidingWithCar) {
    if (!m_AlreadyPickedUp && ReadyToPickup())
        m_Prompt.isTouched = isCollidingWithCar;
}

// A spilt load is taken back in one go.
void DroppedPackageController::OnPopupInteraction() {
    if (m_AlreadyPickedUp)
        return;
    // The package whose prompt was used goes first. The others have to pass IsPickable themselves,
    // so one that the truck doesn't touch stays behind, and this one is skipped because it is
    // already marked.
    PickUp();
    for (const Ref<DroppedPackageController>& other : DroppedPackagesController::GetCargo())
        if (other && other->IsPickable())
            other->PickUp();
}

void DroppedPackageController::PickUp() {
    // Set before anything else, as IsPickable, CanReturnToTrunk and the prompt's handler go by it
    // to keep the package from being taken twice.
    m_AlreadyPickedUp = true;
    m_Prompt.Destroy();
    DroppedPackagesController::RegisterAsReadyToPickUp(ToDataWithHealth(), &GetObject());
}

} // namespace game
