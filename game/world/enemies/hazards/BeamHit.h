// Sets a body's velocity whenever it is enabled.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class BeamHit final : public Component {
    DESCRIBED(BeamHit)

    int ExecutionOrder() const override { return 1; } // after a body that is enabled with it
    void OnEnable() override;

    Ref<RigidBody> targetRigidbody;
    float forceX = 0, forceY = 0, forceZ = 0; // m/s
};

} // namespace game
