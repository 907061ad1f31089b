/*
 * Slows a vehicle that moves forwards by a velocity change that grows with its speed and shrinks
 * with the distance to a creature. The static budget, started anew in each step, is shared by all
 * calls, so several creatures can't push the vehicle backwards.
 */
#include "game/world/creatures/NPCProtection.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(NPCProtection) {
    BASE(Component);
    FIELD(m_VehicleController);
    FIELD(BrakingForce);
    FIELD(CloseDistance);
    FIELD(CloseBrakingFactor);
}

void NPCProtection::OnCreate() {
    if (!m_VehicleController)
        m_VehicleController = GetObject().FindInParents<VehicleController>();
}

void NPCProtection::OnSeesNPC(const Collider& other) const {
    if (!m_VehicleController || other.GetObject().Tag() != "Creature")
        return;
    RigidBody& body = *m_VehicleController->Get<RigidBody>();
    const Vec3 forward = GetObject().Forward(), here = GetObject().Position();
    float speed = Dot(body.Velocity(), forward);
    if (speed <= 0)
        return;
    // The exchange returns the time of the last braking; a different one means a new step.
    if (std::exchange<double>(s_BudgetStepTime, Clock::ExactGameTime()) != Clock::ExactGameTime())
        s_AppliedBraking = 0;
    const float remaining = speed - s_AppliedBraking;
    if (remaining <= 0)
        return;

    const float distance = Distance(here, other.ClosestPoint(here));
    // The remaining budget is already fixed, so this raises the force but not its limit.
    if (distance < CloseDistance)
        speed = std::max(2 * speed, CloseBrakingFactor);
    // With the default force and a step of 0.02 s, 10 m/s at 40 m loses 10 * 0.02 * 1000 / 40 = 5
    // m/s.
    const float applied = std::min(remaining, speed * Clock::StepLength() * BrakingForce / std::max(distance, 0.01f));
    s_AppliedBraking += applied;
    body.AddForce(-forward * applied, ForceKind::VelocityChange);
}

} // namespace game
