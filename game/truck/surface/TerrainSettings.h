// A trigger volume over a stretch of land. It says what each kind of surface is like for the wheels that enter it.
#pragma once

#include "game/Game.h"
#include "game/truck/surface/SurfaceType.h"

namespace game {

class TerrainThemeSettings;

struct SurfaceSettings {
    DESCRIBED(SurfaceSettings)

    SurfaceType Surface = SurfaceType::Roadside;
    Ref<TerrainThemeSettings> ThemeSettings;
};

class TerrainSettings final : public Component {
    DESCRIBED(TerrainSettings)

    // The first entry for that kind; null if there is none.
    const SurfaceSettings* GetSettingsForSurface(SurfaceType surfType) const;

    void OnTriggerEnter(Collider& other) override;
    void Validate(Validation& validation) override;

    std::vector<SurfaceSettings> Settings;
};

} // namespace game
