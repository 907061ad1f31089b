/*
 * Holds the cargo on the truck for as long as at least one hold is running. The first hold sends
 * the packages on the bed through a sequence of poses that follows the truck, and ties each with a
 * soft joint at its end; the last hold to end kills the sequences and removes the joints. Holds
 * shown to the player also play a sound and fetch dropped packages. Each start needs its own end,
 * since both only move counters.
 */
#include "game/truck/skills/sticky/StickyCargoSkill.h"

#include "engine/animation/Tween.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/AddForceFromCar.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(StickyCargoSkill) {
    BASE(BaseSkill);
    STATE(m_StickyCargoCount);
    OPERATION(IsHoldingCargo);
    OPERATION(AddStickyCargoForExternalSkill);
    OPERATION(StartHiddenStickyCargo);
    OPERATION(EndHiddenStickyCargo);
}

namespace {

constexpr float k_SequenceTime = 1; // s

// Leaves a tied package some play: 0.2 either way along each axis, 2 about x and 5 about y and z,
// with springs and damping to calm it.
JointSettings Wiggling() {
    constexpr JointAxis k_Slide{
        .motion = JointMotion::Limited, .low = -0.2f, .high = 0.2f, .spring = 500, .damper = 50};
    return {.x = k_Slide,
            .y = k_Slide,
            .z = k_Slide,
            .angularX = JointAxis::SoftlyLimited(-2, 2, 500, 50),
            .angularY = JointAxis::SoftlyLimited(-5, 5, 500, 50),
            .angularZ = JointAxis::SoftlyLimited(-5, 5, 500, 50)};
}

// The package is put there and goes on with the truck. Driven there by force, it would shove the bed that it lies on.
void Carry(RigidBody& body, const RigidBody& truck, const PositionWithRotation& local) {
    body.GetObject().SetPose(truck.Position() + truck.Rotation() * local.Position, truck.Rotation() * local.Rotation);
    // The velocity of the truck at the package's own centre of mass includes the truck's spin, so
    // the package does not slide against the bed in a turn. The pose is set first, because that
    // centre moves with it.
    body.SetVelocity(truck.PointVelocity(body.WorldCenterOfMass()));
    body.SetAngularVelocity(truck.AngularVelocity());
}

// While a sequence sets pose and velocity itself, AddForceFromCar is switched off. A package
// without that component is left as it is.
void CoupleToTruck(const PackageIdentifier& package, bool isCoupled) {
    if (const Ref<AddForceFromCar> coupling = package.Get<AddForceFromCar>())
        coupling->SetEnabled(isCoupled);
}

} // namespace

void StickyCargoSkill::OnEnable() {
    CargoController::OnCargoRebuilt.Subscribe(this, &StickyCargoSkill::OnCargoRebuilt);
}

void StickyCargoSkill::OnDisable() {
    CargoController::OnCargoRebuilt.UnsubscribeAllOf(this);
}

// The ends of its holds will never come, and packages would stay unbreakable in the next scene.
void StickyCargoSkill::OnDestroy() {
    // The flag is static and shared, so an instance that holds nothing must not clear it.
    if (m_StickyCargoCount > 0)
        s_IsHoldingCargo = false;
}

bool StickyCargoSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    CallLater(0, {this, &StickyCargoSkill::StartShownStickyCargo});
    // Each use schedules its own end, and the counter sorts out the overlap: with a 5 s effect
    // used at 0 s and 3 s, the count falls to 1 at 5 s and to 0 at 8 s.
    CallLater(skillSetting->EffectDuration, {this, &StickyCargoSkill::EndShownStickyCargo});
    return true;
}

// Delayed calls allocate nothing, and the winch comes here in every physics step.
void StickyCargoSkill::AddStickyCargoForExternalSkill(float duration) {
    CallLater(0, {this, &StickyCargoSkill::StartHiddenStickyCargo});
    CallLater(duration, {this, &StickyCargoSkill::EndHiddenStickyCargo});
}

void StickyCargoSkill::StartStickyCargo(bool showToPlayer) {
    s_IsHoldingCargo = true;
    // Hidden holds do not touch this counter, so the sound starts with the first shown hold even
    // if hidden ones are running already.
    if (showToPlayer && m_StickyCargoShownToPlayerCount++ == 0 && CarSounds())
        CarSounds()->stickyCargoComponent.PlayStickyCargo();
    // The increment stands before the test for cargo, so the hold is counted even when there is no
    // cargo. Only the first hold snaps packages back, and those already flying in are left to
    // their own sequence.
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo(); ++m_StickyCargoCount == 1 && cargo)
        for (const Ref<PackageIdentifier>& package : cargo->CurrentPackages)
            if (package && IsOnBedAndNear(*package) && !package->IsReturningToTrunk)
                SnapBack(package);
    // Done for every shown hold, not just the first, so a new use also fetches what fell off since
    // the last one.
    if (showToPlayer)
        ReturnDroppedPackages();
}

void StickyCargoSkill::EndStickyCargo(bool showToPlayer) {
    // Kept at zero or above, so a surplus end cannot swallow the next hold.
    m_StickyCargoCount = std::max(m_StickyCargoCount - 1, 0);
    if (m_StickyCargoCount == 0)
        LetGo();
    if (showToPlayer && m_StickyCargoShownToPlayerCount-- == 1 && CarSounds())
        CarSounds()->stickyCargoComponent.StopStickyCargo();
}

void StickyCargoSkill::LetGo() {
    s_IsHoldingCargo = false;
    // The map is moved out before the loop, because killing a sequence erases its entry from
    // m_ReturningSequences and would upset the iteration. A package still in flight is landed at
    // the end of its path by that kill.
    for (const auto& [body, sequence] : std::exchange(m_ReturningSequences, {}))
        if (sequence)
            sequence->Kill();
    // Removes every joint on these bodies. That is right only because AddWigglingJoint enters none
    // that had a joint before.
    for (const Ref<RigidBody>& body : std::exchange(m_JointedBodies, {}))
        if (body)
            for (const Ref<Joint>& joint : body->GetObject().GetAll<Joint>())
                joint->Destroy();
}

bool StickyCargoSkill::IsOnBedAndNear(const PackageIdentifier& package) {
    const Ref<RigidBody> body = package.Rigidbody(), truck = CarRigidbody();
    return body && truck && package.InsideTrunk() &&
           LengthSquared(body->WorldCenterOfMass() - truck->WorldCenterOfMass()) <=
               CargoController::MaxCargoInfluenceSqrDistance;
}

void StickyCargoSkill::SnapBack(Ref<PackageIdentifier> package) {
    // The old sequence is ended first, or two of them would set the pose of the same body.
    if (const auto running = m_ReturningSequences.find(package->Rigidbody());
        running != m_ReturningSequences.end() && running->second)
        running->second->Kill();
    StartSequence(package, package->GenerateLastPositionsList());
}

void StickyCargoSkill::ReturnDroppedPackages() {
    // The list is a member so that its memory is reused; clearing it below drops the references.
    DroppedPackagesController::GetPackagesAbleToReturnToTrunk(m_DroppedPackagesToReturn);
    for (const Ref<DroppedPackageController>& dropped : m_DroppedPackagesToReturn)
        if (auto returned = DroppedPackagesController::TryReturnToTrunk(dropped))
            ReturnFromOutside(returned->package, std::move(returned->path));
    m_DroppedPackagesToReturn.clear();
}

// IsReturningToTrunk keeps the sequence going while the package is not yet inside the trunk, and
// tells Land that there is a flight to finish. Collisions stay off until then.
void StickyCargoSkill::ReturnFromOutside(Ref<PackageIdentifier> package, Poses path) {
    if (!package || !package->Rigidbody())
        return;
    package->IsReturningToTrunk = true;
    package->Rigidbody()->SetDetectsCollisions(false);
    StartSequence(package, std::move(path));
}

// Carries the package through the poses, lands it if it came from outside, and ties it.
void StickyCargoSkill::StartSequence(Ref<PackageIdentifier> package, Poses poses) {
    const Ref<RigidBody> body = package->Rigidbody();
    // Interpolation and coupling are off while the poses are driven; the kill handler brings them
    // back.
    body->SetInterpolates(false);
    CoupleToTruck(*package, false);

    const Ref<Tween> sequence = Tween::Start(*this, TweenClock::PhysicsStep);
    const auto move = [=](float t) {
        // If the package leaves the trunk without being on its way back, or the body or truck is
        // gone, the sequence gives up.
        if (body && package && CarRigidbody() && (package->InsideTrunk() || package->IsReturningToTrunk))
            Carry(*body, *CarRigidbody(), PackageIdentifier::GetPositionAt(poses, t));
        else
            sequence->Kill();
    };
    sequence->Drive(move, k_SequenceTime);
    sequence->OnComplete([=, this] {
        Land(package, poses);
        // The last hold may have ended during the sequence, and a joint made now would have no end
        // to remove it.
        if (m_StickyCargoCount > 0)
            AddWigglingJoint(package);
    });
    sequence->OnKill([=, this] {
        // Found by sequence and not by body, so a sequence that ends late cannot remove the entry
        // of its successor.
        std::erase_if(m_ReturningSequences, [&](const auto& entry) { return entry.second == sequence; });
        // Finishes a flight that was cut short. If the package has landed already, its flag is
        // cleared and this does nothing.
        Land(package, poses);
        if (body)
            body->SetInterpolates(true);
        if (package && package->InsideTrunk())
            CoupleToTruck(*package, true);
    });
    m_ReturningSequences[body] = sequence;
}

void StickyCargoSkill::Land(Ref<PackageIdentifier> package, const Poses& path) {
    // The exchange runs before the body and truck are tested, so the flag is cleared even if one
    // is missing. Packages snapped back from the bed never had it set and stop here.
    if (!package || !std::exchange(package->IsReturningToTrunk, false) || !package->Rigidbody() || !CarRigidbody())
        return;
    Carry(*package->Rigidbody(), *CarRigidbody(), PackageIdentifier::GetPositionAt(path, 1));
    package->Rigidbody()->SetDetectsCollisions(true);
    package->SyncVelocityTracking();
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->HidePackageIfEnclosed(package);
}

// A package that is tied already, by whomever, is left alone.
void StickyCargoSkill::AddWigglingJoint(Ref<PackageIdentifier> package) {
    const Ref<RigidBody> body = package ? package->Rigidbody() : nullptr;
    if (!body || !package->InsideTrunk() || body->Get<Joint>())
        return;
    const Ref<Joint> joint = body->GetObject().Add<Joint>();
    joint->settings = Wiggling();
    joint->Connect(CarRigidbody());
    m_JointedBodies.insert(body);
}

void StickyCargoSkill::OnCargoRebuilt(CargoController& cargo) {
    if (m_StickyCargoCount == 0)
        return;
    // Packages present after a rebuild are tied where they are, without a sequence, since the hold
    // that would have done it has already started.
    for (const Ref<PackageIdentifier>& package : cargo.CurrentPackages)
        if (package && IsOnBedAndNear(*package))
            AddWigglingJoint(package);
}

} // namespace game
