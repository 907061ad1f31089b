// The dial for pad and keys: speed, engine and water, with the signs of the handbrake and the camera.
#pragma once

#include "game/screens/hud/meters/SpeedMeterBase.h"

namespace game {

class SpeedMeter final : public SpeedMeterBase {
    DESCRIBED(SpeedMeter)

    SpeedMeter() : SpeedMeterBase("{0} km/h") {}

private:
    void OnFirstFrame() override;
    void Show(const PlayerCar& truck, float kmh, float drowningLevel) override;
    void ShowHandbrake(const PlayerCar& truck) const;

    Gauge m_Speed, m_Engine;
    float maxSpeed = 200; // km/h
    float maxRpm = 5400;
    Ref<Object> WarningDotPivot;
    Ref<Object> HandbrakeIcon;
    Ref<Object> AutoCameraIcon, ManualCameraIcon, DisabledCameraIcon;
};

} // namespace game
