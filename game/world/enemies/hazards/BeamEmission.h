// While enabled, it adds a velocity to a body again and again.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class BeamEmission final : public Component {
    DESCRIBED(BeamEmission)

    void OnEnable() override { applyForceCoroutine = StartRoutine(ApplyForce()); }
    void OnDisable() override { applyForceCoroutine.Stop(); }

    Ref<RigidBody> targetRigidbody;
    float forceX = 0, forceY = 0, forceZ = 0; // m/s
    float interval = 0.1f;

private:
    Routine ApplyForce();

    RoutineHandle applyForceCoroutine;
};

} // namespace game
