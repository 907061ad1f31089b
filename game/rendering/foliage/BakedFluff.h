// The groups and instances of a FluffInstanceSet, with their meshes.
#pragma once

#include "engine/content/FluffData.h"
#include "game/Game.h"

namespace engine {
class Mesh;
}

namespace game {

class BakedFluff final : public Asset, public FluffData {
    DESCRIBED(BakedFluff)

    // Also loads the meshes that the file names.
    void LoadFile(std::string bytes) override;

    std::vector<Ref<Mesh>> Meshes; // none for one that is missing
};

} // namespace game
