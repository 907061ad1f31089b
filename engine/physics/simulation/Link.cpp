/*
 * Turns joint settings into one Bullet constraint with a limit and a spring on each of six axes.
 * Prepare first writes the twins, then sets the frames, then goes through the axes; soft limits
 * read positions and angles that the library works out in setFrames, so this order must stay.
 */
#include "engine/physics/simulation/Link.h"

#include "engine/physics/shapes/BulletMaths.h"

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine::physics {
namespace {

// Bullet counts a constraint's frames from the centre of mass, so a pose on the body is restated
// relative to that. Without a body the pose is already in the world and stays as it is.
btTransform OnTwin(const Body* body, const Pose& local) {
    return ToBullet(body ? Pose{body->Frame().center, body->Frame().rotation}.ToLocal(local) : local);
}

} // namespace

// The library measures its second body against its first, and its angles run against ours.
Link::Link(Body& first, Body* second, const Vec3& anchor, btRigidBody& fixedBody)
    : m_First(first), m_Second(second), m_OnFirst{anchor}, m_OnSecond(first.Origin() * m_OnFirst),
      m_Constraint(std::make_unique<btGeneric6DofSpring2Constraint>(second ? second->Twin() : fixedBody, first.Twin(),
                                                                    btTransform::getIdentity(),
                                                                    btTransform::getIdentity(), RO_XZY)) {
    // Up to here this is the anchor's pose in the world, which is what a link without a second
    // body keeps.
    if (second)
        m_OnSecond = second->Origin().ToLocal(m_OnSecond);
}

Link::~Link() = default;

bool Link::IsBroken() const {
    // The library disables a constraint whose impulse passes the threshold set in Prepare, and
    // nothing here enables it again.
    return !m_Constraint->isEnabled();
}

btTypedConstraint& Link::Prepare(float innerSeconds) {
    m_First.WriteTwin(); // the frames give the angles
    if (m_Second)
        m_Second->WriteTwin();
    m_Constraint->setFrames(OnTwin(m_Second, m_OnSecond), OnTwin(&m_First, m_OnFirst));
    // The library compares impulses, so the force is multiplied by the time: 1000 over 0.005 s
    // gives 5. An infinite force is cut to the library's largest number.
    m_Constraint->setBreakingImpulseThreshold(std::min(settings.breakForce * innerSeconds, SIMD_INFINITY));
    int index = 0;
    for (const JointAxis& axis :
         {settings.x, settings.y, settings.z, settings.angularX, settings.angularY, settings.angularZ}) {
        // A lower limit above the upper one is the library's sign for a free axis.
        if (axis.motion == JointMotion::Free)
            m_Constraint->setLimit(index, 1.0f, -1.0f);
        else if (axis.motion == JointMotion::Locked)
            m_Constraint->setLimit(index, 0.0f, 0.0f);
        else if (index < 3)
            m_Constraint->setLimit(index, axis.low, axis.high);
        else
            m_Constraint->setLimit(index, glm::radians(-axis.high), glm::radians(-axis.low));
        if (axis.motion == JointMotion::Limited && axis.limitSpring != 0.0f)
            PrepareSoftLimit(index, axis);
        else
            PrepareSpring(index, axis.spring, axis.damper, 0.0f);
        ++index;
    }
    return *m_Constraint;
}

// The library's own soft limits blow up. Its springs hold, so one takes over beyond the limit.
void Link::PrepareSoftLimit(int index, const JointAxis& axis) {
    const bool slides = index < 3;
    const float place = slides ? m_Constraint->getRelativePivotPosition(index) : m_Constraint->getAngle(index - 3);
    const float limit = slides ? std::clamp(place, axis.low, axis.high)
                               : std::clamp(place, glm::radians(-axis.high), glm::radians(-axis.low));
    // With limits 0 and 2, a place of 2.5 gives a limit of 2 and a spring that rests there; a
    // place of 1 is its own clamp, so the spring is off. This is decided once per Prepare and
    // holds for all its inner steps.
    const bool isBeyond = place != limit;
    m_Constraint->setLimit(index, 1.0f, -1.0f);
    PrepareSpring(index, isBeyond ? axis.limitSpring : 0.0f, isBeyond ? axis.limitDamper : 0.0f, limit);
}

void Link::PrepareSpring(int index, float stiffness, float damping, float rest) {
    m_Constraint->enableSpring(index, stiffness > 0.0f || damping > 0.0f);
    m_Constraint->setStiffness(index, stiffness);
    m_Constraint->setDamping(index, damping);
    m_Constraint->setEquilibriumPoint(index, rest);
}

} // namespace engine::physics
