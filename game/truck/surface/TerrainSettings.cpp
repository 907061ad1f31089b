/*
 * Looks up themes by kind of surface, and hands itself to the terrain detector on a collider that
 * enters.
 */
#include "game/truck/surface/TerrainSettings.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Validation.h"
#include "game/truck/surface/TerrainDetector.h"
#include "game/truck/surface/TerrainThemeSettings.h"

namespace game {

DESCRIBE(SurfaceSettings) {
    FIELD(Surface);
    FIELD(ThemeSettings);
}

DESCRIBE(TerrainSettings) {
    BASE(Component);
    FIELD(Settings);
}

// The result points into Settings, so it must not be kept across a change of that list.
const SurfaceSettings* TerrainSettings::GetSettingsForSurface(SurfaceType surfType) const {
    const auto found = std::ranges::find(Settings, surfType, &SurfaceSettings::Surface);
    return found == Settings.end() ? nullptr : &*found;
}

void TerrainSettings::OnTriggerEnter(Collider& other) {
    if (const auto detector = other.Get<TerrainDetector>())
        detector->NewTerrainEntered(this);
}

void TerrainSettings::Validate(Validation& validation) {
    // Reports listed kinds without a theme. A kind that isn't listed is no error, as
    // TerrainDetector has a fallback for it.
    for (const SurfaceSettings& settings : Settings)
        if (!settings.ThemeSettings)
            validation.Error("the terrain \"{}\" has no theme for {}", Name(), settings.Surface);
}

} // namespace game
