/*
 * On each update the direction of travel is compared with the nose, less half the steering angle,
 * and grounded wheels get brake torque in proportion to the difference, with opposite signs left
 * and right. Nothing happens below the speed threshold, at the rev limiter or within two degrees.
 */
#include "game/vehicle/modules/ESCModule.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ESCModule) {
    BASE(VehicleComponent);
    FIELD(intensity);
    FIELD(lowerSpeedThreshold);
}

DESCRIBE(ESCModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void ESCModule::VC_Update() {
    constexpr float k_LeastAngle = 2, k_TorquePerDegree = 50;
    const VehicleController& vc = *vehicleController;
    if (vc.LocalForwardVelocity() < lowerSpeedThreshold || vc.powertrain->engine.revLimiterActive)
        return;
    const Object& object = vc.GetObject();
    const float angle =
        SignedAngle(vc.vehicleRigidbody->Velocity(), object.Forward(), object.Up()) - 0.5f * vc.steering->angle;
    if (std::abs(angle) < k_LeastAngle)
        return;
    for (const auto& part : vc.powertrain->wheels) {
        const float side = Sign(object.PointToLocal(part->wheelInterface->GetObject().Position()).x);
        // At 10 degrees and intensity 0.4, a wheel at negative x is given 10 * 50 * 0.4 = 200, and
        // one at positive x -200.
        if (part->wheelInterface->IsGrounded())
            part->AddBrakeTorque(-side * angle * k_TorquePerDegree * intensity, false);
    }
}

} // namespace game
