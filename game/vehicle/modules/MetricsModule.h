// Counts distance, speeds and drifts, in metres and seconds.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

struct Metric {
    DESCRIBED(Metric)

    float value = 0;
};

class MetricsModule final : public VehicleComponent {
    DESCRIBED(MetricsModule)

    void VC_Update() override;

    Metric odometer, topSpeed, averageSpeed;
    Metric totalDriftDistance, totalDriftTime;
    Metric continousDriftDistance, continousDriftTime; // of the drift under way

private:
    float _driftTimeout = 0.75f; // s without a skid that still belong to the same drift
    float _driftEndTime = -k_Infinity;
};

class MetricsModuleWrapper final : public ModuleWrapperOf<MetricsModule> {
    DESCRIBED(MetricsModuleWrapper)
};

} // namespace game
