// What one kind of surface is like in one terrain: its surface map, and the colours of what wheels throw up there.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace game {

class TerrainThemeSettings : public Asset {
    DESCRIBED(TerrainThemeSettings)

    int TerrainIndexOverride = 0;     // into the vehicle's surface maps; a negative one leaves the wheel as it is
    float ParticlesRODMultiplier = 1; // of the particles' rate over distance
    // Each particle takes a colour between the two.
    std::array<Color, 2> DustCloudColors, GravelColors;
};

} // namespace game
