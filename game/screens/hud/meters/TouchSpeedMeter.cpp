/*
 * Puts two markers along the water bar, one at the present level and one where the engine drowns,
 * and keeps the touch obstacles registered while the component is enabled. The base's frame calls
 * Show once the water gauge is up to date.
 */
#include "game/screens/hud/meters/TouchSpeedMeter.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "game/screens/touch/TouchInputOverlay.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(TouchSpeedMeter) {
    BASE(SpeedMeterBase);
    FIELD(m_WaterBar);
    FIELD(m_WaterLevelMarker);
    FIELD(m_WaterWarningMarker);
    FIELD(m_TouchObstacles);
}

void TouchSpeedMeter::OnEnable() {
    TouchInputOverlay::RegisterCenterObstacles(m_TouchObstacles);
}

void TouchSpeedMeter::OnDisable() {
    TouchInputOverlay::UnregisterCenterObstacles(m_TouchObstacles);
}

void TouchSpeedMeter::Show(const PlayerCar& truck, float, float drowningLevel) {
    PlaceMarker(m_WaterLevelMarker, truck.IntakeNormalizedWaterIndicator());
    PlaceMarker(m_WaterWarningMarker, drowningLevel);
}

void TouchSpeedMeter::PlaceMarker(Ref<Rectangle> marker, float level) const {
    if (!marker)
        return;
    const Ref<Rectangle> bar = m_WaterBar     ? m_WaterBar
                               : m_Water.Fill ? m_Water.Fill->Get<Rectangle>()
                                              : marker->GetObject().Parent()->Get<Rectangle>();
    // Only x moves. The level goes through the gauge's own scale to become a fraction of the bar's
    // width, and the marker keeps its height.
    if (bar)
        marker->SetCanvasPosition({bar->CanvasRect().At({m_Water.FillAt(level), 0}).x, marker->CanvasPosition().y});
}

} // namespace game
