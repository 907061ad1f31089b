/*
 * Carries a rigid body through a step and trades its state with a Bullet copy. BeginStep decides
 * whether the body stands still, sleeps, is driven to a target or moves freely, and that choice
 * steers the rest of the step. Accelerate and Advance then move it, WriteTwin and ReadTwin pass it
 * to the solver and back, and EndStep settles the result. The centre of mass is what moves; the
 * origin follows from it.
 */
#include "engine/physics/simulation/Body.h"

#include "engine/physics/shapes/BulletMaths.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine::physics {
namespace {

constexpr float k_RestSpeed = 0.03f;   // m/s and rad/s
constexpr float k_FastestSpin = 50.0f; // rad/s; beyond it contacts cannot follow
constexpr float k_ReachMargin = 0.04f; // m, for what contacts add to the expected way

Vec3 Inverse(const Vec3& moments) {
    // A moment of zero yields no spin about that axis instead of a division by zero.
    const auto inverse = [](float moment) { return moment > 0.0f ? 1.0f / moment : 0.0f; };
    return {inverse(moments.x), inverse(moments.y), inverse(moments.z)};
}

// Axis times angle of the shorter turn from one rotation to the other.
Vec3 TurnBetween(const Quat& from, const Quat& to) {
    Quat turn = to * glm::conjugate(from);
    // A quaternion and its negative are the same rotation; the one with positive w takes the
    // shorter way, so 270 degrees become 90 the other way.
    if (turn.w < 0.0f)
        turn = -turn;
    const Vec3 axis(turn.x, turn.y, turn.z);
    const float sine = Length(axis);
    return sine < 1e-7f ? Vec3(0.0f) : axis * (2.0f * std::atan2(sine, turn.w) / sine);
}

} // namespace

Body::Body() : m_Twin(std::make_unique<btRigidBody>(1.0f, nullptr, nullptr)) {
    m_Twin->setFlags(0); // no gyroscopic force
    proxy.body = this;
    neighbours.reserve(128);
}

Body::~Body() = default;

void Body::Teleport(const Pose& origin) {
    // Moving the earlier origin along keeps HasMoved from reporting the jump. EndStep calls Put
    // alone, so a driven move does count.
    m_OriginBeforeStep = origin;
    Put(origin);
}

void Body::Put(const Pose& origin) {
    m_Origin = origin;
    m_Center = origin.ToWorld(m_Frame.center);
    m_TargetPosition.reset();
    m_TargetRotation.reset();
    PlaceFixtures();
    Wake();
}

void Body::SetFrame(const MassFrame& frame) {
    // The centre is derived anew only when it changes, as a needless trip through the origin would
    // add rounding.
    if (frame.center != m_Frame.center)
        m_Center = m_Origin.ToWorld(frame.center);
    m_Frame = frame;
}

MassFrame Body::FrameOfFixtures() const {
    MassSpread total;
    for (const Fixture* fixture : fixtures) {
        if (!fixture->isEnabled || fixture->isTrigger)
            continue;
        const MassSpread part = fixture->shape->Spread();
        const Vec3 center = fixture->local.ToWorld(part.center);
        const Mat3 axes = glm::mat3_cast(fixture->local.rotation);
        total.volume += part.volume;
        total.center += center * part.volume;
        // Each part's spread is turned into body axes and shifted to the body's origin, where
        // parts can be summed. The shift to the common centre comes off again below.
        total.covariance +=
            axes * part.covariance * glm::transpose(axes) + glm::outerProduct(center, center) * part.volume;
    }
    if (total.volume < 1e-9f)
        return {.moments = Vec3(settings.mass / 6.0f)}; // a cube of one metre

    total.center /= total.volume;
    const Mat3 c = total.covariance / total.volume - glm::outerProduct(total.center, total.center);
    // Bullet takes its elements row by row, while glm indexes the column first.
    btMatrix3x3 spread(c[0][0], c[1][0], c[2][0], c[0][1], c[1][1], c[2][1], c[0][2], c[1][2], c[2][2]), axes;
    spread.diagonalize(axes, 1e-5f, 20);
    const Vec3 along(spread[0][0], spread[1][1], spread[2][2]);
    // The moment about an axis comes from the spread along the other two: spreads of 1, 2, 3 and a
    // mass of 10 give moments 50, 40, 30.
    return {total.center, (along.x + along.y + along.z - along) * settings.mass, FromBullet(axes)};
}

Vec3 Body::SpinFrom(const Vec3& angularImpulse) const {
    // The moments hold only along the principal axes, so the impulse is turned into them, scaled,
    // and turned back.
    const Quat axes = m_Origin.rotation * m_Frame.rotation;
    return axes * (glm::conjugate(axes) * angularImpulse * Inverse(m_Frame.moments));
}

void Body::BeginStep(float seconds, const Vec3& gravity) {
    const bool frozen = settings.linearFreedom + settings.angularFreedom == Vec3(0.0f);
    if (settings.isKinematic || frozen)
        velocity = angularVelocity = Vec3(0.0f);
    m_OriginBeforeStep = m_Origin;
    velocityBeforeStep = velocity;
    m_AngularVelocityBeforeStep = angularVelocity;
    m_Acceleration = m_AngularAcceleration = Vec3(0.0f);

    // A target position drives either kind of body, but a target rotation alone drives only a
    // kinematic one.
    if (m_TargetPosition || (m_TargetRotation && settings.isKinematic)) {
        BeginDriven(seconds);
    } else {
        // Put also clears the target and wakes the body, so a sleeper that is turned takes part in
        // this step.
        if (m_TargetRotation) // a body that is only turned goes on falling and colliding
            Put({m_Origin.position, *m_TargetRotation});
        if (settings.isKinematic || frozen)
            m_Motion = Motion::Still;
        else if (IsAsleep())
            m_Motion = Motion::Asleep;
        else
            BeginFree(seconds, gravity);
    }
    // Cleared only after BeginFree has used them. In the other states they are dropped, and do not
    // wake a sleeper by themselves.
    loads = {};
    MeasureReach(seconds);
}

void Body::BeginDriven(float seconds) {
    m_Motion = Motion::Driven;
    const Pose target{m_TargetPosition.value_or(m_Origin.position), m_TargetRotation.value_or(m_Origin.rotation)};
    // Both targets are filled in, because EndStep reads both even if only one was asked for.
    m_TargetPosition = target.position;
    m_TargetRotation = target.rotation;
    // The speed that covers the way in exactly one step, measured at the centre of mass: 0.1 m in
    // 0.02 s gives 5 m/s.
    velocity = (target.ToWorld(m_Frame.center) - m_Center) / seconds;
    angularVelocity = TurnBetween(m_Origin.rotation, target.rotation) / seconds;
    if (settings.isKinematic)
        velocityBeforeStep = velocity;
    Wake();
}

void Body::BeginFree(float seconds, const Vec3& gravity) {
    m_Motion = Motion::Free;
    // Impulses change the speed at once, while forces become an acceleration that Accelerate
    // spreads over the step.
    velocity += loads.impulse / settings.mass;
    if (loads.angularImpulse != Vec3(0.0f))
        angularVelocity += SpinFrom(loads.angularImpulse);
    // The lower limit lets strong damping stop a body but not reverse it: a damping of 60 over
    // 0.02 s would otherwise give a factor of -0.2.
    velocity *= settings.linearFreedom * std::max(0.0f, 1.0f - settings.linearDamping * seconds);
    angularVelocity *= settings.angularFreedom * std::max(0.0f, 1.0f - settings.angularDamping * seconds);
    if (const float spin = Length(angularVelocity); spin > k_FastestSpin)
        angularVelocity *= k_FastestSpin / spin;

    m_Acceleration =
        (loads.force / settings.mass + (settings.useGravity ? gravity : Vec3(0.0f))) * settings.linearFreedom;
    m_AngularAcceleration = SpinFrom(loads.torque) * settings.angularFreedom;
}

void Body::MeasureReach(float seconds) {
    m_Way = (velocity + m_Acceleration * seconds) * seconds;
    const float turn = Length(angularVelocity + m_AngularAcceleration * seconds) * seconds;
    bounds = Bounds::At(m_Center);
    for (Fixture* fixture : fixtures) {
        if (!fixture->isEnabled)
            continue;
        const Vec3 farthest = glm::max(fixture->bounds.max - m_Center, m_Center - fixture->bounds.min);
        // A turn moves a point by at most its angle times the distance from the centre. With 0.1
        // rad and 2 m the slack is 0.04 + 0.2 = 0.24 m.
        fixture->slack = k_ReachMargin + turn * Length(farthest);
        fixture->reach = fixture->bounds.Swept(m_Way).Grown(fixture->slack);
        bounds.Include(fixture->reach);
    }
}

void Body::Accelerate(float seconds) {
    velocity += m_Acceleration * seconds;
    angularVelocity += m_AngularAcceleration * seconds;
}

void Body::Advance(float seconds) {
    if (Moves())
        Shift(velocity * seconds, angularVelocity * seconds);
}

// All inner steps at once: their mean velocity is that after (n + 1) / 2n of the time.
void Body::AdvanceAlone(float seconds, int innerSteps) {
    // Four inner steps move at the speeds reached after 1/4, 2/4, 3/4 and 4/4 of the time, whose
    // mean is the speed at 5/8. The remaining 3/8 of the acceleration follows the move, so the
    // final speed is complete.
    const float toMean = seconds * static_cast<float>(innerSteps + 1) / static_cast<float>(2 * innerSteps);
    Accelerate(toMean);
    Advance(seconds);
    Accelerate(seconds - toMean);
}

void Body::Shift(const Vec3& way, const Vec3& turn) {
    m_Center += way;
    if (const float angle = Length(turn); angle > 1e-9f)
        m_Origin.rotation = glm::normalize(glm::angleAxis(angle, turn / angle) * m_Origin.rotation);
    // Comes last, since it needs the new centre and rotation; this makes the body turn about its
    // centre of mass and not its origin.
    m_Origin.position = m_Center - m_Origin.rotation * m_Frame.center;
}

void Body::EndStep(float seconds) {
    if (m_Motion == Motion::Driven) {
        // Lands exactly on the target, whatever rounding the inner steps left, and clears it.
        Put({*m_TargetPosition, *m_TargetRotation});
        if (!settings.isKinematic) {
            // The driving speed served this step only; a body that is not kinematic gets its own
            // back.
            velocity = velocityBeforeStep;
            angularVelocity = m_AngularVelocityBeforeStep;
        }
    } else if (m_Motion == Motion::Free) {
        // Replaces the widened bounds from MeasureReach with those of the final pose.
        PlaceFixtures();
        const bool slow = Length(velocity) < k_RestSpeed && Length(angularVelocity) < k_RestSpeed;
        // One step above the rest speed starts the count again, so sleep needs more than a second
        // of unbroken rest.
        restTime = slow ? restTime + seconds : 0.0f;
        if (IsAsleep())
            velocity = angularVelocity = Vec3(0.0f);
    }
}

void Body::PlaceFixtures() {
    bounds = Bounds::At(m_Center);
    for (Fixture* fixture : fixtures) {
        if (!fixture->isEnabled)
            continue;
        fixture->Place(m_Origin * fixture->local);
        bounds.Include(fixture->bounds);
    }
}

void Body::WriteTwin() {
    // Bullet treats zero mass as immovable, so the solver pushes others off a driven or sleeping
    // body without moving it.
    m_Twin->setMassProps(Yields() ? settings.mass : 0.0f, ToBullet(Yields() ? m_Frame.moments : Vec3(0.0f)));
    m_Twin->setCollisionFlags(btCollisionObject::CF_HAS_FRICTION_ANCHOR |
                              (Yields() ? 0 : btCollisionObject::CF_KINEMATIC_OBJECT));
    m_Twin->setLinearFactor(ToBullet(settings.linearFreedom));
    m_Twin->setAngularFactor(ToBullet(settings.angularFreedom));
    m_Twin->setLinearVelocity(ToBullet(velocity));
    m_Twin->setAngularVelocity(ToBullet(angularVelocity));
    m_Twin->setWorldTransform(ToBullet(Pose{m_Center, m_Origin.rotation * m_Frame.rotation}));
    // Must follow the mass and the transform, from which the world inertia is computed.
    m_Twin->updateInertiaTensor();
}

void Body::ReadTwin() {
    if (!Yields())
        return;
    velocity = FromBullet(m_Twin->getLinearVelocity());
    angularVelocity = FromBullet(m_Twin->getAngularVelocity());
    // The solver pushes bodies out of each other without giving them speed.
    const btTransform& pushed = m_Twin->getWorldTransform();
    // An unchanged centre leaves the rotation alone, sparing it a lossy trip through a matrix. The
    // origin's position is not set here; Shift derives it from the new centre.
    if (const Vec3 center = FromBullet(pushed.getOrigin()); center != m_Center) {
        m_Center = center;
        m_Origin.rotation = FromBullet(pushed.getBasis()) * glm::conjugate(m_Frame.rotation);
    }
}

} // namespace engine::physics
