// The two materials of a sky, kept together for authors. The game doesn't read them.
#pragma once

#include "engine/scene/Asset.h"
#include "game/Game.h"

namespace engine {
class Material;
}

namespace game {

class SkyboxSettings final : public Asset {
    DESCRIBED(SkyboxSettings)

    Ref<Material> StaticMaterial, ScrolledMaterial;
};

} // namespace game
