#include "game/vehicle/modules/AerodynamicsModule.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"

namespace game {

namespace {

float Drag(float area, float coefficient, float speed) {
    constexpr float k_AirDensity = 1.225f; // kg/m³
    return -0.5f * k_AirDensity * area * coefficient * speed * std::abs(speed);
}

} // namespace

DESCRIBE(DownforcePoint) {
    FIELD(maxForce);
    FIELD(position);
}

DESCRIBE(AerodynamicsModule) {
    BASE(VehicleComponent);
    FIELD(simulateDrag);
    FIELD(dimensions);
    FIELD(frontalCd);
    FIELD(sideCd);
    FIELD(simulateDownforce);
    FIELD(downforcePoints);
    FIELD(maxDownforceSpeed);
    STATE(lateralDragForce);
    STATE(longitudinalDragForce);
}

DESCRIBE(AerodynamicsModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void AerodynamicsModule::VC_FixedUpdate() {
    const VehicleController& vc = *vehicleController;
    if (vc.Speed() < 1) {
        lateralDragForce = longitudinalDragForce = 0;
        return;
    }
    RigidBody& body = *vc.vehicleRigidbody;
    if (simulateDrag) {
        longitudinalDragForce = Drag(dimensions.x * dimensions.y * 0.85f, frontalCd, vc.LocalVelocity().z);
        lateralDragForce = Drag(dimensions.y * dimensions.z * 0.8f, sideCd, vc.LocalVelocity().x);
        body.AddForce(body.Rotation() * Vec3(lateralDragForce, 0, longitudinalDragForce));
    }
    if (simulateDownforce) {
        const Vec3 down = -vc.GetObject().Up() * Square(vc.Speed() / maxDownforceSpeed);
        for (const DownforcePoint& point : downforcePoints)
            body.AddForceAtPoint(down * point.maxForce, vc.GetObject().PointToWorld(point.position));
    }
}

} // namespace game
