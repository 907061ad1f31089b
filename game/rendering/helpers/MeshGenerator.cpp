/*
 * Describes the author's points and mesh name as plain fields.
 */
#include "game/rendering/helpers/MeshGenerator.h"

namespace game {

DESCRIBE(MeshGenerator) {
    BASE(Component);
    FIELD(Points);
    FIELD(MeshAssetName);
}

} // namespace game
