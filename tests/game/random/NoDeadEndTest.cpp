// A short run of the random player. For a long one, of six minutes a seed:
//
//   for seed in {1..100}; do RANDOM_SEED=$seed build/dev/tests --gtest_filter='NoDeadEnd.*Long*'; done
//
// or, of a thousand pairs of screens and questions that get in each other's way:
//
//   for seed in {1..10}; do RANDOM_SEED=$seed build/dev/tests --gtest_filter='NoDeadEnd.*ManyPairs*'; done
//
// VERBOSE=1 tells every move.
#include "engine/platform/Platform.h"
#include "tests/game/random/RandomPlayer.h"

namespace test {

TEST(NoDeadEnd, InAShortRunOfRandomPresses) {
    for (const int seed : {10, 13, 18})
        RandomPlayer(seed).Play(30);
}

TEST(NoDeadEnd, InALongRunIfASeedIsGiven) {
    if (const std::optional<double> seed = ParseNumber(Platform::Environment("RANDOM_SEED"))) {
        RandomPlayer player{int(*seed)};
        player.Play(360);
        std::cout << player.Report();
    }
}

TEST(NoDeadEnd, WhenTwoAskForThePlayerAtOnce) {
    RandomPlayer(1).PlayPairs(30);
}

TEST(NoDeadEnd, InManyPairsIfASeedIsGiven) {
    if (const std::optional<double> seed = ParseNumber(Platform::Environment("RANDOM_SEED"))) {
        RandomPlayer player{int(*seed)};
        player.PlayPairs(1000);
        std::cout << player.Report();
    }
}

} // namespace test
