/*
 * Takes the bodies that contacts and links bring in through a row of short inner steps. Run
 * gathers them once; each inner step then accelerates them, writes their twins, renews the contact
 * points, lets Bullet solve the group, reads the twins back and advances. The same contacts and
 * constraints serve the whole step.
 */
#include "engine/physics/simulation/Solver.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine::physics {

// Set for cargo that lies quietly on a moving truck: with the library's defaults a stack slides off a gentle slope.
Solver::Solver() {
    // Counts for each inner step: with four of them, a step has twenty iterations.
    m_Settings.m_numIterations = 5;
    m_Settings.m_warmstartingFactor = 0.85f;
    m_Settings.m_solverMode = SOLVER_SIMD | SOLVER_USE_WARMSTARTING | SOLVER_USE_2_FRICTION_DIRECTIONS |
                              SOLVER_ENABLE_FRICTION_DIRECTION_CACHING |
                              SOLVER_DISABLE_VELOCITY_DEPENDENT_FRICTION_DIRECTION |
                              SOLVER_INTERLEAVE_CONTACT_AND_FRICTION_CONSTRAINTS;
    // Deeper overlaps are undone without speed; else whatever lands hard would jump back.
    m_Settings.m_splitImpulsePenetrationThreshold = -0.004f;

    // Only a starting capacity. The lists may grow beyond it, and clearing them keeps their memory
    // for later steps.
    constexpr std::size_t k_Usual = 128;
    m_Bodies.reserve(k_Usual);
    m_Contacts.reserve(k_Usual);
    m_Twins.reserve(k_Usual);
    m_Manifolds.reserve(k_Usual);
    m_Constraints.reserve(k_Usual);
}

void Solver::Run(std::span<Contact* const> contacts, std::span<Link* const> links, float seconds, int innerSteps) {
    const float innerSeconds = seconds / static_cast<float>(innerSteps);
    m_Bodies.clear();
    m_Twins.clear();
    m_Contacts.clear();
    m_Constraints.clear();
    // The veto is checked before Admit, because Admit lists the bodies as a side effect; a vetoed
    // contact alone must not bring them in.
    for (Contact* contact : contacts)
        if (!contact->isVetoed && Admit(contact->first->body, contact->second->body))
            m_Contacts.push_back(contact);
    for (Link* link : links)
        if (!link->IsBroken() && Admit(&link->First(), link->Second()))
            m_Constraints.push_back(&link->Prepare(innerSeconds));

    for (int i = 0; i < innerSteps && !m_Bodies.empty(); ++i)
        InnerStep(innerSeconds);
}

bool Solver::Admit(Body* one, Body* other) {
    // One body that yields is enough to admit both, so that the solver also gets the twin of the
    // one that does not.
    if (!(one && one->Yields()) && !(other && other->Yields()))
        return false;
    for (Body* body : {one, other}) {
        // A body in several contacts is listed only once. The flag stays set after Run, and
        // Simulation::Step reads and clears it.
        if (!body || std::exchange(body->isInSolver, true))
            continue;
        // Both lists grow together, so this index is the place of the body in m_Bodies and of its
        // twin in m_Twins.
        body->Twin().setWorldArrayIndex(static_cast<int>(m_Bodies.size()));
        m_Bodies.push_back(body);
        m_Twins.push_back(&body->Twin());
    }
    return true;
}

void Solver::InnerStep(float seconds) {
    for (Body* body : m_Bodies) {
        body->Accelerate(seconds);
        body->WriteTwin();
    }

    m_Manifolds.clear();
    for (Contact* contact : m_Contacts) {
        contact->FindPoints();
        // A pair may be near without touching; it stays in m_Contacts and is tried again in the
        // next inner step.
        if (contact->manifold.getNumContacts() > 0)
            m_Manifolds.push_back(&contact->manifold);
    }

    // With neither points nor joints there is nothing to solve, and the bodies advance without
    // reading their twins.
    if (!m_Manifolds.empty() || !m_Constraints.empty()) {
        m_Settings.m_timeStep = seconds;
        m_Solver.solveGroup(m_Twins.data(), static_cast<int>(m_Twins.size()), m_Manifolds.data(),
                            static_cast<int>(m_Manifolds.size()), m_Constraints.data(),
                            static_cast<int>(m_Constraints.size()), m_Settings, nullptr, nullptr);
        for (Contact* contact : m_Contacts)
            contact->CollectImpulse();
        for (Body* body : m_Bodies)
            body->ReadTwin();
    }

    for (Body* body : m_Bodies)
        body->Advance(seconds);
}

} // namespace engine::physics
