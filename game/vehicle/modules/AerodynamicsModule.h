// Air drag and downforce.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

struct DownforcePoint {
    DESCRIBED(DownforcePoint)

    float maxForce = 0; // N at maxDownforceSpeed; it grows on with the square of the speed
    Vec3 position;      // on the vehicle
};

class AerodynamicsModule final : public VehicleComponent {
    DESCRIBED(AerodynamicsModule)

    void VC_FixedUpdate() override;

    bool simulateDrag = true;
    Vec3 dimensions{2, 1.5f, 4.5f}; // m: width, height, length
    float frontalCd = 0.35f, sideCd = 1.05f;
    bool simulateDownforce = false;
    std::vector<DownforcePoint> downforcePoints;
    float maxDownforceSpeed = 80; // m/s

    float lateralDragForce = 0, longitudinalDragForce = 0; // N
};

class AerodynamicsModuleWrapper final : public ModuleWrapperOf<AerodynamicsModule> {
    DESCRIBED(AerodynamicsModuleWrapper)
};

} // namespace game
