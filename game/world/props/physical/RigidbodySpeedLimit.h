// Slows a body that is too fast.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
} // namespace engine

namespace game {

class RigidbodySpeedLimit final : public Component {
    DESCRIBED(RigidbodySpeedLimit)

    float SpeedInMS = 10;

private:
    void OnCreate() override;
    void OnPhysicsStep() override;

    Ref<RigidBody> m_RigidBody; // none: that of this object
};

} // namespace game
