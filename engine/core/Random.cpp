#include "engine/core/Random.h"

namespace engine {

namespace {
uint64_t s_State = 0;

// SplitMix64.
uint64_t Next() {
    uint64_t z = s_State += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    return z ^ z >> 31;
}
} // namespace

void Random::Seed(uint64_t seed) {
    s_State = seed;
}

float Random::Value() {
    return float(Next() >> 40) / float(0xffffff);
}

float Random::Range(float low, float high) {
    return low + (high - low) * Value();
}

int Random::Range(int low, int high) {
    return high <= low ? low : int(low + int64_t(Next() % uint64_t(int64_t(high) - low)));
}

} // namespace engine
