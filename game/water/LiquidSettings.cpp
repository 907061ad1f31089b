/*
 * Describes a liquid's splash colours and material as asset fields.
 */
#include "game/water/LiquidSettings.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(LiquidSettings) {
    BASE(Asset);
    FIELD(ParticleColors);
    FIELD(WaterSplashMaterial);
}

} // namespace game
