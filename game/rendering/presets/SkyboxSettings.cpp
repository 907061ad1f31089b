/*
 * Lists a sky's two materials as fields of an asset.
 */
#include "game/rendering/presets/SkyboxSettings.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(SkyboxSettings) {
    BASE(Asset);
    FIELD(StaticMaterial);
    FIELD(ScrolledMaterial);
}

} // namespace game
