// Randomness that depends on nothing but its arguments, so that cooked content is the same in every build.
#pragma once

#include "engine/maths/Maths.h"

#include <cstdint>

namespace engine {

// In [0, 1).
inline float Dice(int a, int b, int seed) {
    uint32_t hash = uint32_t(a) * 73856093u ^ uint32_t(b) * 19349663u ^ uint32_t(seed) * 83492791u;
    hash ^= hash >> 13;
    hash *= 0x5bd1e995u;
    hash ^= hash >> 15;
    return float(hash & 0xffffff) / 0x1000000;
}

// In [-1, 1).
inline float SignedDice(int a, int b, int seed) {
    return 2 * Dice(a, b, seed) - 1;
}

// Value noise in [-1, 1) with a wave length of about 1.
inline float ValueNoise(float u, float v, int seed) {
    const auto fade = [](float t) { return t * t * t * (t * (6 * t - 15) + 10); };
    const float floorU = std::floor(u), floorV = std::floor(v);
    const int i = int(floorU), j = int(floorV);
    const float across = fade(u - floorU);
    return LerpUnclamped(LerpUnclamped(SignedDice(i, j, seed), SignedDice(i + 1, j, seed), across),
                         LerpUnclamped(SignedDice(i, j + 1, seed), SignedDice(i + 1, j + 1, seed), across),
                         fade(v - floorV));
}

} // namespace engine
