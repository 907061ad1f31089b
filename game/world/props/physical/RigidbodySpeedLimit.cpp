/*
 * Shortens the velocity to SpeedInMS on a physics step and keeps its direction. Slower bodies are
 * left alone, and without a body nothing happens.
 */
#include "game/world/props/physical/RigidbodySpeedLimit.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(RigidbodySpeedLimit) {
    BASE(Component);
    FIELD(SpeedInMS);
    FIELD(m_RigidBody);
}

void RigidbodySpeedLimit::OnCreate() {
    if (!m_RigidBody)
        m_RigidBody = Get<RigidBody>();
}

void RigidbodySpeedLimit::OnPhysicsStep() {
    if (m_RigidBody && LengthSquared(m_RigidBody->Velocity()) > Square(SpeedInMS))
        m_RigidBody->SetVelocity(ClampLength(m_RigidBody->Velocity(), SpeedInMS));
}

} // namespace game
