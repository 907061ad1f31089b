/*
 * Registers the theme's fields with the engine; nothing is computed here.
 */
#include "game/truck/surface/TerrainThemeSettings.h"

namespace game {

DESCRIBE(TerrainThemeSettings) {
    BASE(Asset);
    FIELD(TerrainIndexOverride);
    FIELD(ParticlesRODMultiplier);
    FIELD(DustCloudColors);
    FIELD(GravelColors);
}

} // namespace game
