/*
 * Draws speed, engine revs, water level, handbrake and camera mode from the truck and the values
 * passed to Show. Speed and revs become shares of their maximum for the gauges, and the icons are
 * optional. OnFirstFrame only logs what is not assigned.
 */
#include "game/screens/hud/meters/SpeedMeter.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/vehicle/sound/body/HandbrakeComponent.h"

namespace game {

DESCRIBE(SpeedMeter) {
    BASE(SpeedMeterBase);
    FIELD(m_Speed);
    FIELD(m_Engine);
    FIELD(maxSpeed);
    FIELD(maxRpm);
    FIELD(WarningDotPivot);
    FIELD(HandbrakeIcon);
    FIELD(AutoCameraIcon);
    FIELD(ManualCameraIcon);
    FIELD(DisabledCameraIcon);
}

void SpeedMeter::OnFirstFrame() {
    if (!m_SpeedText)
        Log::Error("Speed text not assigned!");
    if (!m_Speed.Needle)
        Log::Error("Needle Transform not assigned!");
}

void SpeedMeter::Show(const PlayerCar& truck, float kmh, float drowningLevel) {
    // At 90 km/h with a maxSpeed of 120 the share is 0.75.
    m_Speed.Show(kmh / maxSpeed);
    m_Engine.Show(truck.EngineRPM / maxRpm);
    m_Water.Point(WarningDotPivot, drowningLevel);
    if (HandbrakeIcon)
        ShowHandbrake(truck);

    using enum UserCameraMode;
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    // Without an active camera the automatic mode counts as current.
    const UserCameraMode current = camera ? camera->CurrentUserCameraMode() : Auto;
    // Each assigned icon is set on or off, so the one for the last mode goes out by itself.
    for (const auto& [icon, mode] :
         {std::pair(AutoCameraIcon, Auto), {ManualCameraIcon, Manual}, {DisabledCameraIcon, ManualBlocked}})
        if (icon)
            icon->SetActive(mode == current);
}

// Show has already tested HandbrakeIcon. The icon goes by HandbrakeActive, the sound by
// HandbrakeLocked.
void SpeedMeter::ShowHandbrake(const PlayerCar& truck) const {
    HandbrakeIcon->SetActive(truck.HandbrakeActive());
    if (const Ref<VehicleController> vehicle = truck.GetVehicleController())
        vehicle->soundManager->handbrakeComponent.HandbrakeCheck(truck.HandbrakeLocked());
}

} // namespace game
