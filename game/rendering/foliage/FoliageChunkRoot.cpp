/*
 * Describes the build's record to the engine; nothing here computes its values.
 */
#include "game/rendering/foliage/FoliageChunkRoot.h"

namespace game {

DESCRIBE(FoliageChunkRoot) {
    BASE(Component);
    FIELD(ChunkSize);
    FIELD(CombinedRendererCount);
    FIELD(ChunkCount);
    FIELD(DisabledOriginals);
}

} // namespace game
