/*
 * Keeps the announcing detectors in order, picks the kind of surface that counts, and looks up its
 * theme in the current terrain to force an index on the wheel. Changes of surface and of terrain
 * both end in UpdateTerrainIndex, so they may come in either order.
 */
#include "game/truck/surface/TerrainDetector.h"

#include "game/truck/surface/SurfaceDetector.h"
#include "game/truck/surface/TerrainSettings.h"
#include "game/truck/surface/TerrainThemeSettings.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

DESCRIBE(TerrainDetector) {
    BASE(Component);
    FIELD(m_ConnectedWheel);
    STATE(CurrentTerrain);
    OPERATION(ActiveSurfaceType);
}

void TerrainDetector::OnCreate() {
    m_LastDetectedSurfaces.reserve(8);
}

void TerrainDetector::OnSurfaceDetectorChanged(SurfaceDetector& detector) {
    auto& detectors = m_LastDetectedSurfaces;
    // Removed first, so that a repeated announcement moves the detector to the front instead of
    // listing it twice.
    std::erase(detectors, Ref(&detector));
    // On an exit the others are asked afresh, since one may have left its last volume without
    // having announced it yet.
    if (detector.InSurface()) {
        detectors.insert(detectors.begin(), &detector);
        m_ActiveSurfaceType = detector.DetectedSurface;
    } else if (const auto next = std::ranges::find_if(detectors, [](const auto& it) { return it && it->InSurface(); });
               next != detectors.end()) {
        (*next)->ApplyCurrentTerrainSettings();
        m_ActiveSurfaceType = (*next)->DetectedSurface;
    } else {
        m_ActiveSurfaceType = SurfaceType::CentralRoad;
    }
    UpdateTerrainIndex();
}

void TerrainDetector::NewTerrainEntered(Ref<TerrainSettings> terrain) {
    if (!terrain)
        return;
    CurrentTerrain = terrain;
    UpdateTerrainIndex();
}

void TerrainDetector::ResetToCentralRoad() {
    m_LastDetectedSurfaces.clear();
    // CurrentTerrain stays, so the road is looked up in the terrain entered last.
    m_ActiveSurfaceType = SurfaceType::CentralRoad;
    UpdateTerrainIndex();
}

void TerrainDetector::UpdateTerrainIndex() {
    if (!CurrentTerrain || !m_ConnectedWheel)
        return;
    const SurfaceSettings* settings = CurrentTerrain->GetSettingsForSurface(m_ActiveSurfaceType);
    // A kind that the terrain doesn't list gets the theme last used for the road, even one from an
    // earlier terrain. A listed kind with an empty theme gets no such fallback, and the wheel
    // keeps its index.
    const Ref<TerrainThemeSettings> theme = settings ? settings->ThemeSettings : m_PreviousCentralRoadSurfaceSettings;
    if (!theme)
        return;
    if (theme->TerrainIndexOverride >= 0)
        m_ConnectedWheel->SetForcedTerrainIndex(theme->TerrainIndexOverride);
    if (m_ActiveSurfaceType == SurfaceType::CentralRoad)
        m_PreviousCentralRoadSurfaceSettings = theme;
}

} // namespace game
