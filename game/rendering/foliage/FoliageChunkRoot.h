// The content build's record of how many plants it has put together below this object. It does nothing.
#pragma once

#include "game/Game.h"

namespace game {

class FoliageChunkRoot final : public Component {
    DESCRIBED(FoliageChunkRoot)

    float ChunkSize = 0; // metres
    int CombinedRendererCount = 0, ChunkCount = 0;
    std::vector<Ref<Object>> DisabledOriginals;
};

} // namespace game
