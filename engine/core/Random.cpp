/*
 * Produces the numbers of both random streams, each a static state that Next advances by a fixed
 * step and then scrambles.
 */
#include "engine/core/Random.h"

namespace engine {

// SplitMix64.
template <RandomUse Use>
uint64_t RandomStream<Use>::Next() {
    uint64_t z = s_State += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    return z ^ z >> 31;
}

template <RandomUse Use>
void RandomStream<Use>::Seed(uint64_t seed) {
    s_State = seed ^ uint64_t(Use) << 63; // half the period apart
}

template <RandomUse Use>
float RandomStream<Use>::Value() {
    // The top 24 bits fit a float exactly, and 0xffffff of them gives exactly 1.
    return float(Next() >> 40) / float(0xffffff);
}

template <RandomUse Use>
float RandomStream<Use>::Range(float low, float high) {
    return low + (high - low) * Value();
}

template <RandomUse Use>
int RandomStream<Use>::Range(int low, int high) {
    // Widened to 64 bits, as high - low can overflow an int.
    return high <= low ? low : int(low + int64_t(Next() % uint64_t(int64_t(high) - low)));
}

template class RandomStream<RandomUse::Show>;
template class RandomStream<RandomUse::Physics>;

} // namespace engine
