// A joint as the simulation sees it.
#pragma once

#include "engine/physics/JointSettings.h"
#include "engine/physics/simulation/Body.h"

class btGeneric6DofSpring2Constraint;
class btTypedConstraint;

namespace engine::physics {

class Link {
public:
    // Holds the two as they stand now, at an anchor in the first body's space. Without a second, the world holds it.
    Link(Body& first, Body* second, const Vec3& anchor, btRigidBody& fixedBody);
    ~Link();

    Body& First() const { return m_First; }
    Body* Second() const { return m_Second; }
    void SetAnchorOnSecond(const Vec3& anchor) { m_OnSecond.position = anchor; }
    bool IsBroken() const;
    // The solver's constraint, made ready for inner steps of this length.
    btTypedConstraint& Prepare(float innerSeconds);

    JointSettings settings;

private:
    void PrepareSoftLimit(int index, const JointAxis& axis);
    void PrepareSpring(int index, float stiffness, float damping, float rest);

    Body& m_First;
    Body* m_Second;
    Pose m_OnFirst, m_OnSecond;
    std::unique_ptr<btGeneric6DofSpring2Constraint> m_Constraint;
};

} // namespace engine::physics
