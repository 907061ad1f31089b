/*
 * Pins down the saved text of achievements: unlocked ids, then records split by bars, as a damaged
 * text is read and two texts are merged.
 */
#include "game/progression/achievements/AchievementManager.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(AchievementText, ReadsWhatItCanAndWritesItInOrder) {
    // In the third text x;1, 1;2;3 and 2;0 are dropped; in the fourth, stats 22 and -1.
    for (const auto& [text, written] : {std::pair("", ""),
                                        {"|1;5", "|1;5"},
                                        {"a;;b|x;1|1;2;3|b;m;6|3;9|2;0", "a;b|3;9|b;m;6"},
                                        {"|22;1|-1;1|21;1|b;m;-2147483648", "|21;1|b;m;-2147483648"}}) {
        AchievementManager::State state;
        AchievementManager::ParseState(text, state);
        EXPECT_EQ(AchievementManager::SerializeState(state), written);
    }
    EXPECT_EQ(AchievementManager::TryReadStat("|2;4|1;8", StatId::DistanceDrivenMeters), 8);
    EXPECT_FALSE(AchievementManager::TryReadStat("1;5|1;abc|1;8", StatId::DistanceDrivenMeters));
}

TEST(AchievementText, AMergeLosesNothing) {
    // The larger stat wins, 5 over 3, while the bits 1 and 2 unite to 3.
    EXPECT_EQ(AchievementManager::MergeSerializedStates("a|1;5|b;m;1", "b;a|1;3|2;1|b;m;2"), "a;b|1;5|2;1|b;m;3");
    EXPECT_EQ(AchievementManager::MergeSerializedStates("", "b|odd"), "b|odd");
}

} // namespace test
