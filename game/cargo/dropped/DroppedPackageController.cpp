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

// It may be recorded in the air, or where it left the truck. Returns whether it can stay there.
bool SetDown(Object& package) {
    constexpr float k_Gap = 0.1f, k_Breadth = 0.4f, k_Furthest = 50; // m
    const std::vector<Ref<Collider>> own = package.GetAll<Collider>();
    Bounds bounds;
    for (const Ref<Collider>& collider : own)
        bounds.Include(collider->WorldBounds());
    // What lies there already is frozen into triggers.
    const LayerMask support =
        LayerMask::Of(Layer::Ground, Layer::Obstacles, Layer::Vehicle, Layer::Packages, Layer::DroppedPackage);
    const Vec3 place = bounds.Center();
    const auto below = PhysicsQuery::Sphere(place, k_Breadth / 2, -k_Up, k_Furthest,
                                            {.layers = support, .hitTriggers = true, .leaveOut = own});
    if (below && below->point.y < bounds.min.y - k_Gap)
        package.SetPose({place.x, below->point.y, place.z}, FromEuler(0, package.Euler().y, 0));
    return !below || !below->collider->Body(); // or it lies on the truck or its load, which drives away
}

} // namespace

void DroppedPackageController::InitAsRecorded(Ref<game::PackageIdentifier> package) {
    Init(package);
    Freeze();
    m_IsRegistered = true;
}

void DroppedPackageController::RegisterNow() {
    if (std::exchange(m_IsRegistered, true))
        return;
    DroppedPackagesController::RemovePackage(ToData());
    DroppedPackagesController::RegisterDroppedPackage(*this);
}

int DroppedPackageController::CurrentHealth() const {
    return m_PackageIdentifier ? m_PackageIdentifier->CurrentHP() : 0;
}

PackageData DroppedPackageController::ToData() const {
    return m_PackageIdentifier ? m_PackageIdentifier->PackageDataId() : PackageData();
}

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
    m_TimeOutOfTheCar += Clock::UnscaledFrameTime();
    if (m_FreezingTime)
        *m_FreezingTime += Clock::FrameTime();
    m_Prompt.isSlowEnough = PromptConditions::IsTruckSlowEnough();
    m_Prompt.isReady = ReadyToPickup();
    m_Prompt.LookFor(GetObject());
    m_Prompt.Refresh();
}

bool DroppedPackageController::FreezeIfDue() {
    const bool isDue = m_FreezingTime >= k_FreezeTimeDelay;
    if (isDue)
        Freeze();
    return isDue;
}

void DroppedPackageController::Freeze() {
    m_FreezingTime.reset();
    m_IsFrozen = true;
    if (const Ref<RigidBody> body = Get<RigidBody>())
        body->Destroy();
    for (const Ref<Collider>& collider : GetObject().GetAll<Collider>())
        collider->SetTrigger(true);
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->UpdateWheelCollisionNow();
    const bool canStay = SetDown(GetObject());
    if (const std::optional<Vec3> place = DroppedPackagesController::BetterPlaceFor(GetObject().Position(), canStay))
        GetObject().SetPose(*place, FromEuler(0, GetObject().Euler().y, 0));
    RecordPose(); // or it would come back where it left the truck
}

void DroppedPackageController::RecordPose() const {
    const PositionWithRotation pose = m_PackageIdentifier->WorldPose();
    GeneralCargoController::UpdateDroppedPackage(ToData(), pose.Position, pose.Rotation);
}

void DroppedPackageController::ValidateCollisionWithCar(bool isCollidingWithCar) {
    if (!m_AlreadyPickedUp && ReadyToPickup())
        m_Prompt.isTouched = isCollidingWithCar;
}

// A spilt load is taken back in one go.
void DroppedPackageController::OnPopupInteraction() {
    if (m_AlreadyPickedUp)
        return;
    PickUp();
    for (const Ref<DroppedPackageController>& other : DroppedPackagesController::GetCargo())
        if (other && other->IsPickable())
            other->PickUp();
}

void DroppedPackageController::PickUp() {
    m_AlreadyPickedUp = true;
    m_Prompt.Destroy();
    DroppedPackagesController::RegisterAsReadyToPickUp(ToDataWithHealth(), &GetObject());
}

} // namespace game
