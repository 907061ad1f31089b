// Lets the reflection probe on its object rest while the vehicle above it is disabled.
#pragma once

#include "game/Game.h"

namespace engine {
class ReflectionProbe;
}

namespace game {

class Vehicle;

class VehicleReflectionProbe final : public Component {
    DESCRIBED(VehicleReflectionProbe)

    enum class ProbeType { Baked, Realtime };

    int ExecutionOrder() const override { return 19; }
    void OnEnable() override;

    ProbeType awakeProbeType = ProbeType::Realtime;
    ProbeType asleepProbeType = ProbeType::Baked;
    bool bakeOnStart = true;
    bool bakeOnSleep = true;

private:
    void OnVehicleWakes() { SetProbeType(awakeProbeType); }
    void OnVehicleSleeps();
    void SetProbeType(ProbeType type);

    Ref<ReflectionProbe> _reflectionProbe;
    Ref<Vehicle> _vc;
};

DESCRIBE_ENUM(VehicleReflectionProbe::ProbeType, Baked, Realtime)

} // namespace game
