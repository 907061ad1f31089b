/*
 * Switches a reflection probe between two modes as its vehicle wakes and sleeps. OnEnable finds
 * the vehicle and subscribes to its events, and those handlers then set the mode.
 */
#include "game/vehicle/VehicleReflectionProbe.h"

#include "engine/render/lighting/ReflectionProbe.h"
#include "game/vehicle/Vehicle.h"

namespace game {

DESCRIBE(VehicleReflectionProbe) {
    BASE(Component);
    FIELD(awakeProbeType);
    FIELD(asleepProbeType);
    FIELD(bakeOnStart);
    FIELD(bakeOnSleep);
}

void VehicleReflectionProbe::OnEnable() {
    const Ref<Vehicle> vehicle = GetObject().FindInParents<Vehicle>();
    if (!vehicle) {
        Log::Error("VehicleController not found.");
        return;
    }
    _reflectionProbe = Get<ReflectionProbe>();
    _reflectionProbe->refreshEveryFrame = true;
    if (bakeOnStart)
        _reflectionProbe->RenderOnce();
    // Enabling the probe again under the same vehicle mustn't subscribe the handlers a second
    // time.
    if (vehicle != _vc) {
        _vc = vehicle;
        _vc->onEnable.Subscribe(this, &VehicleReflectionProbe::OnVehicleWakes);
        _vc->onDisable.Subscribe(this, &VehicleReflectionProbe::OnVehicleSleeps);
    }
}

void VehicleReflectionProbe::OnVehicleSleeps() {
    SetProbeType(asleepProbeType);
    // The mode is already set when this renders. A probe that is itself inactive by then is left
    // alone.
    if (bakeOnSleep && _reflectionProbe->IsActiveAndEnabled())
        _reflectionProbe->RenderOnce();
}

void VehicleReflectionProbe::SetProbeType(ProbeType type) {
    _reflectionProbe->mode = type == ProbeType::Baked ? ProbeMode::Baked : ProbeMode::Realtime;
}

} // namespace game
