/*
 * Checks how log files are handed down from start to start. Each Restart begins a new Log.txt and
 * moves the older ones up a number.
 */
#include "engine/platform/LogFile.h"

#include "tests/support/TestGame.h"

namespace test {
namespace {

std::string LogOf(const TestGame& game, const std::string& name) {
    return ReadFile(game.data.path / name).value_or("none");
}

TEST(LogFile, KeepsAllThatTheLastFewStartsLogged) {
    TestGame game;
    Log::SetTerminalLevel(LogLevel::Warning);
    for (int start = 1; start <= 7; ++start) {
        Log::Info("start {}", start);
        Log::Warning("careful");
        game.Restart();
    }
    // The seventh Restart has begun an eighth log, so start 7 is in Log.1.txt and start 4 in
    // Log.4.txt, the last one kept.
    EXPECT_THAT(LogOf(game, "Log.txt"), testing::Not(testing::HasSubstr("start 7")));
    EXPECT_THAT(LogOf(game, "Log.1.txt"),
                testing::AllOf(testing::HasSubstr(" start 7\n"), testing::HasSubstr(" warning: careful\n")));
    EXPECT_THAT(LogOf(game, "Log.4.txt"), testing::HasSubstr("start 4"));
    EXPECT_EQ(LogOf(game, "Log.5.txt"), "none");
}

TEST(LogFile, AFolderThatTakesNoneIsOnlyReported) {
    TestGame game;
    game.Stop();
    // A folder with something in it can be neither replaced by a file nor simply removed, so
    // Log.3.txt can not move up.
    std::filesystem::create_directories(game.data.path / "Log.4.txt/full");
    WriteFile(game.data.path / "Log.3.txt", "old");
    game.Restart();
    EXPECT_EQ(game.log.Take("no log file"), 1);
}

} // namespace
} // namespace test
