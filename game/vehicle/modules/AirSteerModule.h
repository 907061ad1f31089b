// Lets steering and pedals turn a vehicle that is in the air.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class AirSteerModule final : public VehicleComponent {
    DESCRIBED(AirSteerModule)

    void VC_FixedUpdate() override;

    float yawTorque = 10000, pitchTorque = 10000; // N m
};

class AirSteerModuleWrapper final : public ModuleWrapperOf<AirSteerModule> {
    DESCRIBED(AirSteerModuleWrapper)
};

} // namespace game
