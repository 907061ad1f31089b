// Points that an author keeps in a scene to make a mesh of. The game does nothing with them.
#pragma once

#include "game/Game.h"

namespace game {

class MeshGenerator final : public Component {
    DESCRIBED(MeshGenerator)

    std::vector<Vec3> Points;
    std::string MeshAssetName = "PointsMesh";
};

} // namespace game
