// The seedable sources of randomness. The same seed gives the same numbers on every machine.
#pragma once

#include <cstdint>

namespace engine {

enum class RandomUse { Show, Physics };

template <RandomUse>
class RandomStream {
public:
    static void Seed(uint64_t seed);
    static float Value();                      // 0 to 1, both ends
    static float Range(float low, float high); // both ends
    static int Range(int low, int high);       // without the upper end; low if the range is empty

private:
    static uint64_t Next();

    static inline uint64_t s_State = 0;
};

// For what is only seen and heard.
using Random = RandomStream<RandomUse::Show>;
// For whatever moves a body or decides the play, so that one more sound or spark doesn't change a drive.
using PhysicsRandom = RandomStream<RandomUse::Physics>;

} // namespace engine
