// How the splashes of a liquid look.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Material;
}

namespace game {

class LiquidSettings : public Asset {
    DESCRIBED(LiquidSettings)

    std::array<Color, 2> ParticleColors; // each particle takes a colour between the two
    Ref<Material> WaterSplashMaterial;
};

} // namespace game
