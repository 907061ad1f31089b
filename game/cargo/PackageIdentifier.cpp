/*
 * Follows one package object through riding, falling out, breaking and coming back. Each physics
 * step turns the change in velocity into a g-force, and strong hits into damage that is written to
 * the cargo record. While the package rides, each interval stores its pose relative to the truck,
 * and that trail later gives the path back to the trunk. Leaving the trunk stops the trail and
 * starts the time in which a return is possible. At zero health the package is taken out of the
 * cargo and the record before its object is destroyed.
 */
#include "game/cargo/PackageIdentifier.h"

#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/AddForceFromCar.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageInfo.h"
#include "game/cargo/PackageTracker.h"
#include "game/cargo/RegisteredPackage.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/devtools/overlays/GameViewGraph.h"
#include "game/foundation/CurrentRun.h"
#include "game/progression/ContentManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"

namespace game {

DESCRIBE(PackageIdentifier) {
    BASE(PackageBase);
    STATE(m_MaxGForce);
    OPERATION(ID);
    OPERATION(CurrentHP);
    OPERATION(Rigidbody);
    OPERATION(ApplyDamage);
}

namespace {

constexpr float k_OneG = 9.81f;
constexpr float k_RestingGForce = 0.05f, k_RestingSpinSquared = 0.0001f;
constexpr float k_HitShareInTrunk = 0.1f;
constexpr float k_DamagePerHit = 0.3f;
constexpr float k_HitDecayPerSecond = 10;

} // namespace

void PackageIdentifier::OnCreate() {
    if ((m_OutputGraph = Get<GameViewGraph>()))
        m_OutputGraph->SetScale(4);
    m_LastPositions.reserve(k_TrailLength);
    Autoplay::PackageTracker::Register(this);
}

// Without a trail CanReturnToTrunk is false. The next pose is stored a full interval after the
// package is enabled again.
void PackageIdentifier::OnDisable() {
    m_LastPositions.clear();
    m_TimeForNextPositionStorage = k_TrailInterval;
}

void PackageIdentifier::OnDestroy() {
    Autoplay::PackageTracker::Unregister(this);
}

const std::string& PackageIdentifier::ID() const {
    // Static because the method returns a reference, which must outlive the call.
    static const std::string none;
    return Package ? Package->PackageId : none;
}

void PackageIdentifier::UpdateSource(std::string sourceMission, int packageSourceCounterId) {
    m_Source = std::move(sourceMission);
    m_CounterId = packageSourceCounterId;
}

PackageData PackageIdentifier::PackageDataId() const {
    return PackageData::Identifying(RegisteredPackage(ID(), m_Source, m_CounterId));
}

Ref<RigidBody> PackageIdentifier::Rigidbody() const {
    if (m_Rigidbody == Ref<RigidBody>()) // never looked up, as against gone
        m_Rigidbody = Get<RigidBody>();
    return m_Rigidbody && !m_Rigidbody->IsDestroyed() ? m_Rigidbody : nullptr;
}

PositionWithRotation PackageIdentifier::WorldPose() const {
    if (const Ref<RigidBody> body = Rigidbody())
        return {body->Position(), body->Rotation()};
    return {GetObject().Position(), GetObject().Rotation()};
}

void PackageIdentifier::DestroyStickyJoints() const {
    for (const Ref<Joint>& joint : GetObject().GetAll<Joint>())
        joint->Destroy();
}

void PackageIdentifier::DestroyPackage() const {
    (Pivot ? *Pivot : GetObject()).Destroy();
}

// To be called after the velocity has been set by hand, or the next step takes the jump for a hit.
// A change of 9.81 within a step of 0.02 s would read as 50 g.
void PackageIdentifier::SyncVelocityTracking() {
    if (const Ref<RigidBody> body = Rigidbody())
        m_PreviousVelocity = body->Velocity();
}

void PackageIdentifier::OnPhysicsStep() {
    const RigidBody* body = Rigidbody().Get();
    if (!body || !Package)
        return;
    // Steady motion reads 0 and free fall about 1, as gravity alone changes the velocity by 9.81 a
    // second.
    const float gForce = Distance(body->Velocity(), m_PreviousVelocity) / Clock::StepLength() / k_OneG;
    m_PreviousVelocity = body->Velocity();
    m_MaxGForce = std::max(m_MaxGForce, gForce);
    if (m_OutputGraph)
        m_OutputGraph->AddSample(gForce);

    // The spin limit is squared, so 0.0001 means 0.01 radians a second. ComeToRest destroys the
    // body, so the pointer mustn't be used after it.
    if (!m_InsideTrunk && gForce < k_RestingGForce && !body->IsKinematic() &&
        LengthSquared(body->AngularVelocity()) < k_RestingSpinSquared)
        return ComeToRest();
    // The skill spares packages in the trunk or on their way back to it; one that lies loose
    // outside still gets hurt.
    if (!(StickyCargoSkill::IsHoldingCargo() && (m_InsideTrunk || IsReturningToTrunk)))
        TakeHit(gForce);
    // Fades by 10 a second whether or not a hit landed, so a hit of 20 is forgotten after two
    // seconds.
    m_ForceAppliedAsDamage = std::max(m_ForceAppliedAsDamage - k_HitDecayPerSecond * Clock::StepLength(), 0.0f);
}

// Uses m_Rigidbody unchecked, which relies on OnPhysicsStep having just found a live body.
// Afterwards Rigidbody() gives null, physics steps return early and WorldPose reads the object
// instead.
void PackageIdentifier::ComeToRest() {
    DestroyStickyJoints();
    m_Rigidbody->Destroy();
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->UpdateWheelCollisionNow();
}

// A hit hurts only when it beats the strongest recent one, so that one knock doesn't count in every step that it lasts.
void PackageIdentifier::TakeHit(float gForce) {
    // A negative resistance makes the package immune to hits, though a direct call to ApplyDamage
    // still hurts it.
    if (Package->DamageResistance < 0)
        return;
    float hit = m_InsideTrunk ? gForce * k_HitShareInTrunk : gForce;
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance(); truck && truck->CarParameters())
        hit *= truck->CarParameters()->CargoImpactMultiplier();
    // With a resistance of 10 and no recent hit, a hit of 35 passes and costs int(10.5) = 10 HP. A
    // second later the recent hit has faded to 25, so the next one must exceed 35.
    if (hit > m_ForceAppliedAsDamage + float(Package->DamageResistance)) {
        m_ForceAppliedAsDamage = hit;
        // The cap keeps the float within the range of int, as converting a larger one is
        // undefined.
        ApplyDamage(int(std::min(hit * k_DamagePerHit, 1e6f)));
    }
}

void PackageIdentifier::ApplyDamage(int damage) {
    if (damage <= 0)
        return;
    // In story mode health stops at 1, so damage can't destroy the package: 30 damage on 20 HP
    // leaves 1 there and 0 elsewhere.
    m_CurrentHP = std::max(m_CurrentHP - damage, CurrentRun::IsStoryMode ? 1 : 0);
    Log::Info("[CARGO] Package [{}] got damage for {}. HP left [{}]", ID(), damage, m_CurrentHP);
    ValidatePackageHealth();
}

void PackageIdentifier::ValidatePackageHealth() {
    // A copy of the identity, so it stays valid while the package is removed from one place after
    // another.
    const PackageData identity = PackageDataId();
    if (m_CurrentHP > 0)
        return GeneralCargoController::UpdatePackage(identity, {.Health = m_CurrentHP});

    if (const auto progression = ContentManager::ProgressionLogic())
        progression->ReportMissionPackageDestroyed(m_Source);
    for (const Ref<CargoController>& cargo : {CargoController::PackingCargo(), CargoController::PlayerCargo()})
        if (cargo)
            cargo->RemoveCurrentPackage(identity);
    GeneralCargoController::RemovePackage(identity);
    if (DroppedPackagesController::ContainsPackage(identity))
        DroppedPackagesController::RemovePackage(identity);
    // Comes last because the steps above still work with this object's members.
    DestroyPackage();
}

void PackageIdentifier::OnPackageOutsideOfTrunk() {
    // Only the first call after riding records the time and serial; repeated calls would otherwise
    // keep extending the window. The test must precede the base call, which clears m_InsideTrunk.
    if (m_InsideTrunk) {
        m_LeftTrunkTime = Clock::GameTime();
        m_LeftTrunkRebuildSerial = CargoController::RebuildSerial();
    }
    PackageBase::OnPackageOutsideOfTrunk();
    DestroyStickyJoints();
    if (const Ref<AddForceFromCar> coupling = Get<AddForceFromCar>())
        coupling->SetEnabled(false);
}

// Such a package has no way back: minus infinity puts its leaving outside any window, and there is
// no trail to follow.
void PackageIdentifier::MarkAsSpawnedOutsideTrunk() {
    m_InsideTrunk = false;
    m_LeftTrunkTime = -k_Infinity;
    m_LeftTrunkRebuildSerial = -1;
    m_LastPositions.clear();
}

// A cargo rebuild since the package left changes the serial and closes the way back, even within
// the time window.
bool PackageIdentifier::CanReturnToTrunk() const {
    return !m_InsideTrunk && m_CurrentHP > 0 && !m_LastPositions.empty() &&
           m_LeftTrunkRebuildSerial == CargoController::RebuildSerial() &&
           Clock::GameTime() - m_LeftTrunkTime <= ReturnToTrunkWindow;
}

void PackageIdentifier::OnFrame() {
    // The truck test also guards PoseOnTruck, which dereferences the active truck.
    if (!m_InsideTrunk || IsReturningToTrunk || !PlayerCar::ActiveInstance())
        return;
    m_TimeForNextPositionStorage -= Clock::FrameTime();
    if (m_TimeForNextPositionStorage > 0)
        return;
    // Set anew rather than added to, so one long frame stores one pose and not several.
    m_TimeForNextPositionStorage = k_TrailInterval;
    if (m_LastPositions.size() == k_TrailLength)
        m_LastPositions.pop_back();
    // Newest first, so a full trail loses its oldest pose at the back.
    m_LastPositions.insert(m_LastPositions.begin(), PoseOnTruck());
}

// Needs an active truck. In the truck's frame, a package that rides still keeps the same pose
// while the truck drives and turns.
PositionWithRotation PackageIdentifier::PoseOnTruck() const {
    const RigidBody& truck = *PlayerCar::ActiveInstance()->CarRigidbody;
    const Quat toTruck = Inverse(truck.Rotation());
    const PositionWithRotation pose = WorldPose();
    return {toTruck * (pose.Position - truck.Position()), toTruck * pose.Rotation};
}

// The newest pose, then the oldest. Without a trail both are the present pose, which needs an
// active truck.
std::vector<PositionWithRotation> PackageIdentifier::GenerateLastPositionsList() const {
    if (m_LastPositions.empty())
        return {PoseOnTruck(), PoseOnTruck()};
    return {m_LastPositions.front(), m_LastPositions.back()};
}

// Three poses: where the package is now, its newest on the bed and its oldest.
std::vector<PositionWithRotation> PackageIdentifier::GenerateReturnToTrunkPath() const {
    std::vector<PositionWithRotation> path = GenerateLastPositionsList();
    path.insert(path.begin(), PoseOnTruck());
    return path;
}

// The oldest pose is the one furthest from the moment the package left.
std::optional<PositionWithRotation> PackageIdentifier::SafePosWithRotation() const {
    return m_LastPositions.empty() ? std::nullopt : std::optional(m_LastPositions.back());
}

// With three poses, t = 0.75 gives place 1.5: index 1 and share 0.5, halfway between the second
// and third. At t = 1 the index is the last one, and std::min keeps the second pose in range. An
// empty span returns early, since size() - 1 would wrap around.
PositionWithRotation PackageIdentifier::GetPositionAt(std::span<const PositionWithRotation> poses, float t) {
    if (poses.empty())
        return {};
    const float place = Clamp01(t) * float(poses.size() - 1);
    const size_t index = size_t(place);
    const PositionWithRotation &from = poses[index], &to = poses[std::min(index + 1, poses.size() - 1)];
    const float share = place - float(index);
    return {Lerp(from.Position, to.Position, share), Slerp(from.Rotation, to.Rotation, share)};
}

} // namespace game
