#include "engine/platform/Prefs.h"
#include "tests/support/KilledProcess.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(Prefs, KeepsTypedValuesAcrossARestart) {
    TestGame game;
    Prefs::SetInt("int", -3);
    Prefs::SetFloat("float", 2);
    Prefs::SetString("a \"key\"", "日本\n\x01");
    Prefs::SetInt("deleted", 1);
    Prefs::Delete("deleted");
    game.Restart();
    EXPECT_EQ(Prefs::GetInt("int"), -3);
    EXPECT_EQ(Prefs::GetFloat("float"), 2);
    EXPECT_EQ(Prefs::GetInt("float", 7), 7);
    EXPECT_EQ(Prefs::GetString("a \"key\""), "日本\n\x01");
    EXPECT_FALSE(Prefs::Has("deleted"));
}

TEST(Prefs, ADamagedStoreIsReportedAndKeptAside) {
    TestGame game;
    const std::string file = Prefs::File();
    const std::pair<std::string, std::string> cases[] = {
        {R"({"a": {"int": 1}, "b": {"str)", ".damaged"}, {"", ".damaged-2"}, {R"({"a": 1})", ".damaged-3"}};
    for (const auto& [bytes, suffix] : cases) {
        game.Stop();
        WriteFile(file, bytes);
        game.Restart();
        EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr(file + suffix)));
        EXPECT_EQ(ReadFile(file + suffix), bytes);
        EXPECT_FALSE(Prefs::Has("a"));
    }
}

TEST(Prefs, AStoreThatCanNotBeReadIsLeftAlone) {
    TestGame game;
    const Path file = Prefs::File();
    game.Stop();
    std::filesystem::remove(file);
    std::filesystem::create_symlink(file, file); // fails for root too
    game.Restart();
    EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("symbolic links")));
    Prefs::SetInt("a", 1);
    EXPECT_FALSE(Prefs::Flush());
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST(Prefs, ASecondGameOnOneFolderOnlyReads) {
    TestGame game;
    Prefs::SetInt("a", 1);
    EXPECT_THROW(FolderLock{game.data.path}, std::runtime_error);
    game.Stop();
    {
        const FolderLock first(game.data.path);
        game.Restart();
        EXPECT_EQ(game.log.Take("another game is running"), 1);
        EXPECT_EQ(Prefs::GetInt("a"), 1);
        Prefs::SetInt("a", 2);
        EXPECT_FALSE(Prefs::Flush());
    }
    game.Restart();
    EXPECT_EQ(Prefs::GetInt("a"), 1);
}

TEST(Prefs, AFailedFlushSaysSoAndIsTriedAgain) {
    TestGame game;
    const Path obstacle = Prefs::File() += ".new";
    std::filesystem::create_directory(obstacle);
    Prefs::SetInt("a", 1);
    EXPECT_FALSE(Prefs::Flush());
    EXPECT_EQ(game.log.Take("was not saved"), 1);
    std::filesystem::remove(obstacle);
    game.Restart();
    EXPECT_EQ(Prefs::GetInt("a"), 1);
}

TEST(Prefs, AKillDuringAFlushLeavesTheOldStoreOrTheNew) {
    const TemporaryFolder folder;
    const LogWatch log;
    const auto filling = [](int round) { return std::string(50'000, char('a' + round % 26)); };
    for (int kill = 0; kill < 30; ++kill) {
        RunAndKill(std::chrono::microseconds(kill * 317), [&](auto ready) {
            Prefs::Open(folder.path);
            for (int round = 1;; ++round) {
                Prefs::SetString("filling", filling(round));
                Prefs::SetInt("round", round);
                Prefs::Flush();
                if (round == 1)
                    ready();
            }
        });
        Prefs::Open(folder.path);
        ASSERT_GE(Prefs::GetInt("round"), 1);
        ASSERT_TRUE(Prefs::GetString("filling") == filling(Prefs::GetInt("round")));
        Prefs::Close();
    }
}

} // namespace test
