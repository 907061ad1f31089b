// Takes the bodies that touch something, or hang on a joint, through the inner steps of one step.
#pragma once

#include "engine/physics/simulation/Contact.h"
#include "engine/physics/simulation/Link.h"

#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>

#include <span>

namespace engine::physics {

class Solver {
public:
    Solver();

    // Marks the bodies that it has moved as being in the solver.
    void Run(std::span<Contact* const> contacts, std::span<Link* const> links, float seconds, int innerSteps);

private:
    bool Admit(Body* one, Body* other);
    void InnerStep(float seconds);

    btSequentialImpulseConstraintSolver m_Solver;
    btContactSolverInfo m_Settings;

    std::vector<Body*> m_Bodies;
    std::vector<Contact*> m_Contacts;
    std::vector<btCollisionObject*> m_Twins;
    std::vector<btPersistentManifold*> m_Manifolds;
    std::vector<btTypedConstraint*> m_Constraints;
};

} // namespace engine::physics
