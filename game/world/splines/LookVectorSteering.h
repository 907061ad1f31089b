// Drags a simulated vehicle after a spline follower, and steers its wheels so that it seems to drive there.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class SplineFollower;
class VehicleController;

class LookVectorSteering final : public Component {
    DESCRIBED(LookVectorSteering)

    void ForceTeleportToWagon();

    void OnCreate() override;

    Ref<Object> LookTarget; // its heading is steered for
    Ref<SplineFollower> WagonTarget;
    float MaxSteeringAngle = 30;
    float MaxDistance = 1; // m from the wagon, beyond which the body is pulled

private:
    bool IsReady() const { return LookTarget && WagonTarget && m_VehicleController && m_Rigidbody; }
    void OnPhysicsStep() override;
    void OnFrame() override;
    void Steer();
    void TurnWithWagon();

    Ref<VehicleController> m_VehicleController;
    Ref<RigidBody> m_Rigidbody;
};

} // namespace game
