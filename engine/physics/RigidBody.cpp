/*
 * Carries settings, forces and poses between a scene object and its simulated body. Setters store
 * a value and pass it on through ApplySettings, or mark the mass frame stale until Simulated or
 * the next step works it out. Writes to the object's pose are queued with the SceneLink, which
 * later calls TakePoseOfObject; the way back is ShowTruePose or ShowPoseAt. The flags m_WasMoved
 * and m_ShowsTruePose tell which side holds the newer pose.
 */
#include "engine/physics/RigidBody.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/SceneLink.h"
#include "engine/scene/Validation.h"

namespace engine {

using physics::SceneLink;

DESCRIBE(RigidBody) {
    BASE(Component);
    FIELD_AS("mass", m_Mass);
    FIELD_AS("linearDamping", m_LinearDamping);
    FIELD_AS("angularDamping", m_AngularDamping);
    FIELD_AS("isKinematic", m_IsKinematic);
    FIELD_AS("useGravity", m_UseGravity);
    FIELD_AS("detectCollisions", m_DetectCollisions);
    FIELD_AS("interpolate", m_Interpolate);
    FIELD_AS("constraints", m_Constraints);
    FIELD_AS("centerOfMass", m_CenterOfMass);
    FIELD_AS("inertiaTensor", m_InertiaTensor);
    FIELD_AS("inertiaRotation", m_InertiaRotation);
    OPERATION(Position);
    OPERATION(Velocity);
    OPERATION(SetVelocity);
    OPERATION(AngularVelocity);
    OPERATION(SetAngularVelocity);
    OPERATION(SetMass);
    OPERATION(SetKinematic);
    OPERATION(InertiaTensor);
}

namespace {

constexpr float k_LeastMass = 1e-4f;

bool IsSudden(ForceKind kind) {
    return kind == ForceKind::Impulse || kind == ForceKind::VelocityChange;
}

bool IgnoresMass(ForceKind kind) {
    return kind == ForceKind::Acceleration || kind == ForceKind::VelocityChange;
}

// One such number would spread through every contact and the broad phase.
bool IsFinite(const Vec3& v) {
    // One sum checks all three: an infinity or NaN in any part carries through, and opposite
    // infinities add up to NaN.
    return std::isfinite(v.x + v.y + v.z);
}

} // namespace

// The body exists before the component is enabled, so a velocity can be set early.
RigidBody::RigidBody() : m_Body(std::make_unique<physics::Body>()) {
    m_Body->rigidBody = this;
}

RigidBody::~RigidBody() = default;

// In a world, the queued changes are brought in first. Outside one nothing is queued, so settings
// and pose are taken from the component and its object at each call.
physics::Body& RigidBody::Simulated() const {
    if (m_IsInWorld) {
        SceneLink::Of(*m_Body).Synced();
    } else {
        ApplySettings();
        TakePoseOfObject();
    }
    UpdateMassFrame();
    return *m_Body;
}

Vec3 RigidBody::Position() const {
    return Simulated().Origin().position;
}

Quat RigidBody::Rotation() const {
    return Simulated().Origin().rotation;
}

void RigidBody::MoveTo(const Vec3& position) {
    if (m_IsInWorld && IsFinite(position))
        Simulated().MoveTo(position);
}

void RigidBody::TurnTo(const Quat& rotation) {
    if (m_IsInWorld)
        Simulated().TurnTo(glm::normalize(rotation));
}

Vec3 RigidBody::Velocity() const {
    return m_Body->velocity;
}

void RigidBody::SetVelocity(const Vec3& velocity) {
    if (!IsFinite(velocity))
        return;
    m_Body->velocity = velocity;
    m_Body->Wake();
}

Vec3 RigidBody::AngularVelocity() const {
    return m_Body->angularVelocity;
}

void RigidBody::SetAngularVelocity(const Vec3& velocity) {
    if (!IsFinite(velocity))
        return;
    m_Body->angularVelocity = velocity;
    m_Body->Wake();
}

Vec3 RigidBody::PointVelocity(const Vec3& point) const {
    const physics::Body& body = Simulated();
    // Turning at (0, 2, 0) rad/s, a point 3 m from the centre along x gets (0, 0, -6) m/s on top
    // of the body's own velocity.
    return body.velocity + Cross(body.angularVelocity, point - body.Center());
}

// Adds to a sum that waits for the next step; an Acceleration of 3 on a 2 kg body adds a force of
// 6. Zero returns before Wake, so it leaves a sleeping body asleep.
void RigidBody::AddForce(const Vec3& force, ForceKind kind) {
    if (!TakesForces() || !IsFinite(force) || force == Vec3(0))
        return;
    (IsSudden(kind) ? m_Body->loads.impulse : m_Body->loads.force) += IgnoresMass(kind) ? force * m_Mass : force;
    m_Body->Wake();
}

void RigidBody::AddForceAtPoint(const Vec3& force, const Vec3& point, ForceKind kind) {
    AddForce(force, kind);
    // The mass is already multiplied in here, so the torque goes on as Impulse or Force. With the
    // caller's kind, AddTorque would scale it by the inertia as well.
    AddTorque(Cross(point - Simulated().Center(), IgnoresMass(kind) ? force * m_Mass : force),
              IsSudden(kind) ? ForceKind::Impulse : ForceKind::Force);
}

void RigidBody::AddTorque(const Vec3& torque, ForceKind kind) {
    if (!TakesForces() || !IsFinite(torque) || torque == Vec3(0))
        return;
    Vec3& sum = IsSudden(kind) ? m_Body->loads.angularImpulse : m_Body->loads.torque;
    if (IgnoresMass(kind)) {
        // The moments hold along the principal axes only, so the torque is turned into them,
        // scaled and turned back. An acceleration of 2 about an axis with moment 3 adds a torque
        // of 6.
        const Quat axes = Rotation() * InertiaRotation();
        sum += axes * (Inverse(axes) * torque * InertiaTensor());
    } else {
        sum += torque;
    }
    m_Body->Wake();
}

void RigidBody::SetConstraints(Freeze constraints) {
    Set(m_Constraints, constraints);
    // Position | Rotation counts too, since 14 | 112 is 126, the value of All.
    if (constraints == Freeze::All)
        m_Body->velocity = m_Body->angularVelocity = Vec3(0);
}

void RigidBody::SetMass(float mass) {
    // Has to come before Set, which overwrites the old mass that this compares with.
    m_MassIsStale |= mass != m_Mass;
    Set(m_Mass, std::max(k_LeastMass, mass));
}

Vec3 RigidBody::CenterOfMass() const {
    return Simulated().Frame().center;
}

void RigidBody::SetCenterOfMass(const Vec3& center) {
    // Stores the new centre and compares it with the old one. The first write always marks the
    // frame stale, as an empty optional equals no value.
    m_MassIsStale |= std::exchange(m_CenterOfMass, center) != center;
}

Vec3 RigidBody::WorldCenterOfMass() const {
    return Simulated().Center();
}

Vec3 RigidBody::InertiaTensor() const {
    return Simulated().Frame().moments;
}

Quat RigidBody::InertiaRotation() const {
    return Simulated().Frame().rotation;
}

void RigidBody::SetInertiaTensor(const Vec3& moments, const Quat& rotation) {
    m_MassIsStale |= std::exchange(m_InertiaTensor, moments) != moments;
    m_MassIsStale |= std::exchange(m_InertiaRotation, rotation) != rotation;
}

bool RigidBody::IsAsleep() const {
    return m_Body->IsAsleep();
}

void RigidBody::ApplySettings() const {
    // Gives 0 for a frozen axis and 1 for a free one. Constraints of 34 (2 + 32) freeze PositionX
    // and RotationY.
    const auto freedom = [this](Freeze axis) { return int(m_Constraints) & int(axis) ? 0.0f : 1.0f; };
    m_Body->settings = {
        .mass = std::max(k_LeastMass, m_Mass),
        .linearDamping = m_LinearDamping,
        .angularDamping = m_AngularDamping,
        .linearFreedom = {freedom(Freeze::PositionX), freedom(Freeze::PositionY), freedom(Freeze::PositionZ)},
        .angularFreedom = {freedom(Freeze::RotationX), freedom(Freeze::RotationY), freedom(Freeze::RotationZ)},
        .isKinematic = m_IsKinematic,
        .useGravity = m_UseGravity,
        .detectCollisions = m_DetectCollisions,
    };
    m_Body->Wake();
}

void RigidBody::UpdateMassFrame() const {
    if (!m_MassIsStale)
        return;
    m_MassIsStale = false;
    // The fixtures are asked only if the centre or the tensor is still unset; what was written
    // then replaces their part.
    physics::MassFrame frame = m_CenterOfMass && m_InertiaTensor ? physics::MassFrame{} : m_Body->FrameOfFixtures();
    frame.center = m_CenterOfMass.value_or(frame.center);
    if (m_InertiaTensor) {
        frame.moments = *m_InertiaTensor;
        frame.rotation = m_InertiaRotation;
    }
    m_Body->SetFrame(frame);
}

void RigidBody::OnEnable() {
    // The world is chosen only while the body has no id, and before the first use of
    // SceneLink::Of, which reads it.
    if (m_Body->id == 0)
        m_Body->world = PhysicsScene::Around(GetObject());
    WatchObject();
    ApplySettings();
    // Runs while m_IsInWorld is still false, so the pose is set on the body itself; the simulation
    // gets the body only in Add.
    TakePoseOfObject();
    m_IsInWorld = m_MassIsStale = true;
    SceneLink::Of(*m_Body).Add(*this);
    for (const Ref<Collider>& collider : GetObject().FindAllInChildren<Collider>(Search::IncludeInactive))
        collider->BodyChanged();
}

void RigidBody::OnDisable() {
    // Takes an interpolated pose off the object, unless the object was written to since: that pose
    // would be lost.
    if (!m_WasMoved && !m_ShowsTruePose)
        ShowTruePose();
    m_IsInWorld = false;
    // Ends because Unmount takes the fixture off this list.
    while (!m_Body->fixtures.empty()) {
        physics::Fixture& fixture = *m_Body->fixtures.back();
        SceneLink::Of(*m_Body).simulation.Unmount(fixture);
        fixture.collider->BodyChanged();
    }
    m_Body->SkipStep();
    SceneLink::Of(*m_Body).Remove(*this);
}

void RigidBody::OnObjectChanged(ObjectChange change, Object&) {
    if (!m_IsInWorld || change == ObjectChange::Layer)
        return;
    if (change == ObjectChange::Parent)
        SceneLink::Of(*m_Body).ReportNewParent();
    // Several writes before the next sync queue the body once.
    if (!std::exchange(m_WasMoved, true))
        SceneLink::Of(*m_Body).ReportMoved(*this);
}

void RigidBody::TakePoseOfObject() const {
    const physics::Pose pose{GetObject().Position(), GetObject().Rotation()};
    if (m_IsInWorld)
        SceneLink::Of(*m_Body).simulation.Teleport(*m_Body, pose);
    else
        m_Body->Teleport(pose);
    m_WasMoved = false;
    m_ShowsTruePose = true;
}

void RigidBody::ShowTruePose() {
    GetObject().SetSimulatedPose(m_Body->Origin().position, m_Body->Origin().rotation);
    m_ShowsTruePose = true;
}

void RigidBody::ShowPoseAt(float fraction) {
    const physics::Pose &from = m_Body->OriginBeforeStep(), &to = m_Body->Origin();
    // At a fraction of 0.25, a step from x = 1 to x = 2 shows 1.25.
    if (m_Interpolate && m_Body->HasMoved()) {
        GetObject().SetSimulatedPose(Lerp(from.position, to.position, fraction),
                                     Nlerp(from.rotation, to.rotation, fraction));
        m_ShowsTruePose = false;
    } else if (m_BodiesAbove > 0 && !m_IsKinematic) {
        ShowTruePose();
        m_ShowsTruePose = false; // the body above will take it along when it goes back to its true pose
    } else if (!m_ShowsTruePose) {
        ShowTruePose();
    }
}

void RigidBody::Validate(Validation& validation) {
    // Put this way, a NaN mass is reported too.
    if (!(m_Mass > 0))
        validation.Error("the body of \"{}\" needs a mass above 0", Name());
}

} // namespace engine
