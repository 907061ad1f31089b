// The one seedable source of randomness. The same seed gives the same numbers on every machine.
#pragma once

#include <cstdint>

namespace engine {

class Random {
public:
    static void Seed(uint64_t seed);
    static float Value();                      // 0 to 1, both ends
    static float Range(float low, float high); // both ends
    static int Range(int low, int high);       // without the upper end; low if the range is empty
};

} // namespace engine
