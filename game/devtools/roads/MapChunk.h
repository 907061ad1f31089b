// A stretch of a valley, with the road through it.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class MapChunk final : public Component {
    DESCRIBED(MapChunk)

    Ref<SplineContainer> RouteSpline;
};

} // namespace game
