// Turns what the surface detectors of one wheel notice into the surface map that the wheel is forced to use.
#pragma once

#include "game/Game.h"
#include "game/truck/surface/SurfaceType.h"

namespace game {

class SurfaceDetector;
class TerrainSettings;
class TerrainThemeSettings;
class WheelInterface;

class TerrainDetector final : public Component {
    DESCRIBED(TerrainDetector)

    // The surface entered last that the wheel is still in; outside all, the road.
    SurfaceType ActiveSurfaceType() const { return m_ActiveSurfaceType; }

    void OnSurfaceDetectorChanged(SurfaceDetector& detector);
    void NewTerrainEntered(Ref<TerrainSettings> terrain);
    // For a teleport.
    void ResetToCentralRoad();

    void OnCreate() override;

    Ref<TerrainSettings> CurrentTerrain; // entered last; leaving one changes nothing

private:
    void UpdateTerrainIndex();

    Ref<WheelInterface> m_ConnectedWheel;

    std::vector<Ref<SurfaceDetector>> m_LastDetectedSurfaces; // the latest first
    SurfaceType m_ActiveSurfaceType = SurfaceType::CentralRoad;
    Ref<TerrainThemeSettings> m_PreviousCentralRoadSurfaceSettings;
};

} // namespace game
