// Stability control: it brakes one side while the vehicle points elsewhere than it goes and is steered.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class ESCModule final : public VehicleComponent {
    DESCRIBED(ESCModule)

    void VC_Update() override;

    float intensity = 0.4f;
    float lowerSpeedThreshold = 4; // m/s
};

class ESCModuleWrapper final : public ModuleWrapperOf<ESCModule> {
    DESCRIBED(ESCModuleWrapper)
};

} // namespace game
