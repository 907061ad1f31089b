// The small read-out between the thumbs: the speed, and a bar for the water.
#pragma once

#include "game/screens/hud/meters/SpeedMeterBase.h"

namespace engine {
class Rectangle;
}

namespace game {

class TouchSpeedMeter final : public SpeedMeterBase {
    DESCRIBED(TouchSpeedMeter)

    TouchSpeedMeter() : SpeedMeterBase("{0:000} km") {}

private:
    void OnEnable() override;
    void OnDisable() override;
    void Show(const PlayerCar& truck, float kmh, float drowningLevel) override;
    void PlaceMarker(Ref<Rectangle> marker, float level) const;

    Ref<Rectangle> m_WaterBar;
    Ref<Rectangle> m_WaterLevelMarker, m_WaterWarningMarker;
    std::vector<Ref<Rectangle>> m_TouchObstacles; // the touch controls keep clear of these
};

} // namespace game
