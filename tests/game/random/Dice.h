// The random player's own chance, apart from the game's. The same seed gives the same numbers on every machine.
#pragma once

#include <iterator>
#include <random>

namespace test {

class Dice {
public:
    explicit Dice(int seed) : m_Engine(seed) {}

    int Below(size_t count) { return int(m_Engine() % count); }
    bool OneIn(int count) { return Below(count) == 0; }
    float Between(float low, float high) { return low + (high - low) * float(Below(10001)) / 10000; }

    auto Pick(const auto& list) { return list[Below(std::size(list))]; }
    template <class T>
    T Pick(std::initializer_list<T> list) {
        return list.begin()[Below(list.size())];
    }

private:
    std::mt19937 m_Engine;
};

} // namespace test
