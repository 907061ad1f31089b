// Packages that belong to no mission, for trying out how a load rides.
#pragma once

#include "game/Game.h"

namespace game {

class TestLoad {
public:
    // Packs these kinds on the player's bed, in place of the test load before. Throws if they don't fit.
    static void Pack(std::span<const std::string> kinds);
    static void Pack(const std::string& kind, int count) { Pack(std::vector(size_t(count), kind)); }
};

} // namespace game
