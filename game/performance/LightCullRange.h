// Limits the range of the lights that are handed to it. Not built yet: there is no limiter.
#pragma once

#include "game/Game.h"

namespace engine {
class Light;
}

namespace game {

class LightCullRange {
public:
    static void Register(std::span<const Ref<Light>> lights) {}
};

} // namespace game
