/*
 * Drags a package along with the truck in each physics step, passes half of the reaction back, and
 * repeats the truck's jolts when its suspension bottoms out. Collisions become sounds: a rattle
 * against what is on board, a crash or a cry against anything else. The truck's body is looked up
 * on the first frame, and until then no force acts. Impact sounds also wait until the load has had
 * a second to settle.
 */
#include "game/cargo/AddForceFromCar.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/impacts/CargoNpcAudioController.h"
#include "game/audio/impacts/DestructionAudioController.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/CargoWobble.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

DESCRIBE(AddForceFromCar) {
    BASE(Component);
    FIELD(ForceFromCar);
    FIELD(maxImpactStrength);
}

namespace {

constexpr float k_FullPullSpeed = 9; // m/s; the pull grows no further
constexpr float k_ReactionShare = 0.5f;
constexpr float k_StartDelay = 1;                              // seconds in which a new load settles unheard
constexpr float k_RattleStrength = 0.05f, k_CrashStrength = 1; // m/s
constexpr LayerMask k_OnBoard = LayerMask::Of(Layer::Vehicle, Layer::Packages, Layer::Trunk);

} // namespace

void AddForceFromCar::OnCreate() {
    m_MyRigid = Get<RigidBody>();
    packageIdentifier = Get<PackageIdentifier>();
    destructionAudioController = Get<DestructionAudioController>();
    cargoNpcController = Get<CargoNpcAudioController>();
    // Looked up once, at creation: a package with no CargoWobble above it at that time makes no
    // impact sounds.
    OnPickupCargoWobble = GetObject().FindInParents<CargoWobble>();
}

void AddForceFromCar::OnFirstFrame() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        m_VehicleRigid = truck->CarRigidbody;
    m_StartTime = Clock::GameTime();
}

void AddForceFromCar::OnEnable() {
    WheelController::BottomOutImpulseApplied.Subscribe(this, &AddForceFromCar::OnBottomOut);
}

void AddForceFromCar::OnDisable() {
    WheelController::BottomOutImpulseApplied.UnsubscribeAllOf(this);
}

// Both the pull and the jolt depend on this. A kinematic package is left out, so a frozen load
// doesn't weigh on the truck's motion through them either.
bool AddForceFromCar::IsInReach() const {
    return m_VehicleRigid && m_MyRigid && !m_MyRigid->IsKinematic() &&
           LengthSquared(m_MyRigid->WorldCenterOfMass() - m_VehicleRigid->WorldCenterOfMass()) <=
               CargoController::MaxCargoInfluenceSqrDistance;
}

void AddForceFromCar::OnPhysicsStep() {
    if (!IsInReach())
        return;
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const CarParametersSetup* parts = truck ? truck->CarParameters() : nullptr;
    // With ForceFromCar 1 and a modifier of -0.4 the factor is 0.6. At 20 m/s the speed counts as
    // 9, so the pull is 5.4 m/s².
    const float factor = std::min(ForceFromCar + (parts ? parts->ForceFromCargoModifier() : 0), 1.0f);
    const Vec3 pull = factor * ClampLength(m_VehicleRigid->Velocity(), k_FullPullSpeed);
    m_MyRigid->AddForce(pull, ForceKind::Acceleration);
    // The pull is an acceleration, so the mass comes in only here: 20 kg at 5.4 m/s² push back
    // with 54 N. Acting at the package's centre, the force can also tilt or turn the truck.
    if (factor > 0)
        m_VehicleRigid->AddForceAtPoint(-k_ReactionShare * m_MyRigid->Mass() * pull, m_MyRigid->WorldCenterOfMass());
}

// The package jumps with the point of the truck that it sits on, in the same step.
void AddForceFromCar::OnBottomOut(RigidBody& vehicle, Vec3 impulse, Vec3 position) {
    if (m_VehicleRigid != &vehicle || !IsInReach() || !packageIdentifier || !packageIdentifier->InsideTrunk())
        return;
    const Vec3 center = vehicle.WorldCenterOfMass(), moments = vehicle.InertiaTensor();
    const Quat axes = vehicle.Rotation() * vehicle.InertiaRotation();
    // The spin that the impulse gives the truck: its moment is turned into the inertia's own axes,
    // divided by the moment of inertia on each, and turned back below.
    Vec3 spin = Inverse(axes) * Cross(position - center, impulse);
    // An axis without a moment of inertia gets no spin, which also avoids a division by zero.
    for (int axis = 0; axis < 3; ++axis)
        spin[axis] = moments[axis] > 0 ? spin[axis] / moments[axis] : 0;
    // The speed of a point on a body is that of its centre plus the spin's share at that distance.
    // An impulse of 3000 N·s on a truck of 1500 kg adds 2 m/s before any spin. VelocityChange
    // leaves the package's own mass out of it.
    m_MyRigid->AddForce(impulse / vehicle.Mass() + Cross(axes * spin, m_MyRigid->WorldCenterOfMass() - center),
                        ForceKind::VelocityChange);
}

bool AddForceFromCar::IsGameReady() const {
    // m_StartTime is infinite until the first frame, so the answer is no before that as well.
    return Clock::GameTime() >= m_StartTime + k_StartDelay;
}

void AddForceFromCar::OnCollisionEnter(const Collision& collision) {
    if (!collision.collider || !m_MyRigid)
        return;
    const Layer layer = collision.collider->GetObject().GetLayer();
    if (layer == Layer::Trunk && cargoNpcController) {
        // The music starts even while the load settles; the controller is switched off only after
        // that, until OnCollisionExit switches it on again.
        cargoNpcController->NpcPlayMusic();
        if (IsGameReady()) {
            cargoNpcController->LandsInTrunk();
            cargoNpcController->SetEnabled(false);
        }
    }
    if (!IsGameReady() || !OnPickupCargoWobble || !destructionAudioController)
        return;

    // Impulse over mass is a change of speed, so light and heavy packages are judged alike.
    const float strength = Length(collision.impulse) / m_MyRigid->Mass();
    // With a maximum of 4, a knock of 0.5 gives 0.25, one of 2 gives 0.5, and one of 10 gives 1.
    const float volume = Clamp(strength, 1, maxImpactStrength) / maxImpactStrength;
    if (k_OnBoard.Has(layer)) {
        if (strength > k_RattleStrength)
            PlayRattle(volume);
    } else if (strength > k_CrashStrength && collision.body != m_VehicleRigid) {
        PlayCrash(volume);
    }
}

void AddForceFromCar::OnCollisionExit(const Collision& collision) {
    if (!IsGameReady() || !collision.collider || collision.collider->GetObject().GetLayer() != Layer::Trunk)
        return;
    if (cargoNpcController)
        cargoNpcController->SetEnabled(true);
    if (OnPickupCargoWobble)
        OnPickupCargoWobble->UpdateAudibleCargoWobble();
}

void AddForceFromCar::PlayRattle(float volume) const {
    CargoWobble& wobble = *OnPickupCargoWobble;
    // The choice may be out of date, so it is made once more before this package is taken as
    // silent. If nothing at all is chosen, it is heard anyway.
    if (!wobble.IsAudibleCargoWobble(&GetObject()))
        wobble.UpdateAudibleCargoWobble();
    if (wobble.IsAudibleCargoWobble(&GetObject()) || !wobble.HasChosenAny())
        destructionAudioController->PlayCollisionImpactSound(volume);
}

void AddForceFromCar::PlayCrash(float volume) const {
    using enum PackageInfo::MaterialType;
    // Without package data the material is None, and the crash sounds like that of ordinary goods.
    const auto material =
        packageIdentifier && packageIdentifier->Package ? packageIdentifier->Package->materialTypes : None;
    if (cargoNpcController && (material == Creature || material == Human)) {
        cargoNpcController->PlayHurt(volume);
        cargoNpcController->NpcStopMusic();
    } else {
        destructionAudioController->PlayCollisionDestructionSound(volume);
    }
}

} // namespace game
