/*
 * Checks that preferences survive restarts, damage, full disks, killed processes and other writers
 * of the same file. Values are set in memory and reach the file on a flush or when the game stops;
 * a later open reads them back. The tests therefore stop the game or close the store before they
 * plant a file for the next open to find. Where a save fails, they read the trouble and the log,
 * and then check which bytes are left on disk.
 */
#include "engine/platform/Prefs.h"
#include "tests/support/FullDisk.h"
#include "tests/support/KilledProcess.h"
#include "tests/support/TestGame.h"

#include <sys/stat.h>

namespace test {

using Trouble = Prefs::Trouble;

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
    // A value keeps its type: the 2 was stored as a float, so asking for an int gives the default.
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
        // Nothing is salvaged, not even the complete "a" of the first text.
        EXPECT_FALSE(Prefs::Has("a"));
    }
}

TEST(Prefs, AStoreThatCanNotBeReadIsLeftAlone) {
    TestGame game;
    const Path file = Prefs::File();
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[&] { std::filesystem::create_symlink(file, file); }, "symbolic links"}, // fails for root too
        {[&] { ::mkfifo(file.c_str(), 0600); }, "no ordinary file"},
        {[&] { std::filesystem::create_symlink("/dev/zero", file); }, "no ordinary file"}};
    for (const auto& [put, problem] : cases) {
        game.Stop();
        std::filesystem::remove(file);
        put();
        game.Restart();
        EXPECT_THAT(game.log.TakeErrors(), testing::ElementsAre(testing::HasSubstr(problem)));
        Prefs::SetInt("a", 1);
        EXPECT_FALSE(Prefs::Flush());
        // symlink_status looks at the link itself; a flush that put a new store in its place would
        // leave a regular file.
        EXPECT_FALSE(std::filesystem::is_regular_file(symlink_status(file)));
    }
}

TEST(Prefs, NoLinkInAFolderFromAStrangerLeadsAFileElsewhere) {
    TestGame game;
    game.Stop();
    const TemporaryFolder home;
    const Path mine = home.path / "mine", missing = home.path / "missing";
    WriteFile(mine, "kept");
    // Writing through this link would overwrite "mine". The log's link below points at nothing,
    // and writing through that one would create "missing".
    std::filesystem::create_symlink(mine, Prefs::File() += ".new");
    std::filesystem::remove(game.data.path / "Log.txt");
    std::filesystem::create_symlink(missing, game.data.path / "Log.txt");
    game.Restart();
    Prefs::SetInt("a", 1);
    EXPECT_TRUE(Prefs::Flush());
    EXPECT_EQ(ReadFile(mine), "kept");
    EXPECT_FALSE(std::filesystem::exists(missing));
}

TEST(Prefs, ASecondGameTakesTheFolderOverOnceTheFirstHasLeftItAsItWas) {
    for (const bool isChanged : {false, true}) {
        const TemporaryFolder folder;
        LogWatch log;
        // The other process saves, reports ready and then sleeps without closing, so it still
        // holds the folder when the store is opened here.
        KilledProcess first([&](auto ready) {
            Prefs::Open(folder.path);
            Prefs::SetInt("a", 1);
            Prefs::Flush();
            ready();
            ::pause();
        });
        Prefs::Open(folder.path);
        EXPECT_EQ(Prefs::GetInt("a"), 1);
        Prefs::SetInt("a", 2);
        // Reading is possible while the folder is held, saving is not. The 2 stays in memory until
        // the holder is gone.
        EXPECT_EQ(Prefs::TryToSave(), Trouble::HeldElsewhere);
        EXPECT_EQ(log.Take("another game is running"), 1);

        first.Kill();
        if (isChanged)
            WriteFile(Prefs::File(), "{}");
        // The refused 2 is saved only if the file is still as it was when read. Otherwise the
        // newer file wins, and "a", which it lacks, reads as 0.
        EXPECT_EQ(Prefs::Flush(), !isChanged);
        EXPECT_EQ(Prefs::TakeTrouble(), isChanged ? Trouble::ChangedElsewhere : Trouble::None);
        EXPECT_EQ(log.Take("another game has saved"), isChanged);
        Prefs::Close();
        Prefs::Open(folder.path);
        EXPECT_EQ(Prefs::GetInt("a"), isChanged ? 0 : 2);
        Prefs::Close();
    }
}

TEST(Prefs, ASynchronisedFolderKeepsTheSaveOfTheOtherComputer) {
    TestGame game;
    Prefs::SetInt("a", 1);
    ASSERT_TRUE(Prefs::Flush());
    const auto yesterday = std::filesystem::file_time_type::clock::now() - std::chrono::hours(24);
    // An old time makes a needless rewrite visible. To a synchronising program such a rewrite
    // would look like a newer save.
    std::filesystem::last_write_time(Prefs::File(), yesterday);
    EXPECT_EQ(Prefs::TryToSave(), Trouble::None);
    EXPECT_EQ(std::filesystem::last_write_time(Prefs::File()), yesterday);

    WriteFile(Prefs::File(), R"({"a": {"int": 2}})");
    Prefs::SetInt("a", 3);
    // The file no longer matches what this game last wrote, so the 3 is given up and the 2 from
    // outside remains.
    EXPECT_FALSE(Prefs::Flush());
    EXPECT_EQ(Prefs::TakeTrouble(), Trouble::ChangedElsewhere);
    EXPECT_EQ(game.log.Take("another game has saved"), 1);
    game.Restart();
    EXPECT_EQ(Prefs::GetInt("a"), 2);
}

TEST(Prefs, AFailedFlushSaysWhyAndIsTriedAgain) {
    TestGame game;
    const Path folder = game.data.path;
    std::optional<FullDisk> full;
    const struct {
        Trouble trouble;
        std::function<void()> begin, end;
    } faults[] = {
        {Trouble::DiskFull, [&] { full.emplace(); }, [&] { full.reset(); }},
        {Trouble::Unreachable,
         [&] {
             // With a file where the folder was, the folder can not be made again until that file
             // is removed.
             std::filesystem::remove_all(folder);
             WriteFile(folder, "in the way");
         },
         [&] { std::filesystem::remove(folder); }},
    };
    for (int round = 1; const auto& [trouble, begin, end] : faults) {
        begin();
        Prefs::SetInt("a", round);
        // Two failures with the same cause are logged once.
        for (int flush = 0; flush < 2; ++flush)
            EXPECT_FALSE(Prefs::Flush());
        EXPECT_EQ(Prefs::TakeTrouble(), trouble);
        EXPECT_EQ(game.log.Take("is not saved"), 1);
        end();
        // No further Set is needed: the value from the failed flushes is still waiting and is
        // saved by the restart.
        game.Restart();
        EXPECT_EQ(Prefs::GetInt("a"), round++);
    }
}

TEST(Prefs, AKillDuringAFlushLeavesTheOldStoreOrTheNew) {
    const TemporaryFolder folder;
    const LogWatch log;
    // The letter follows from the round, so text and number from different saves would not match.
    // Round 1 gives "b", round 26 gives "a" again.
    const auto filling = [](int round) { return std::string(50'000, char('a' + round % 26)); };
    for (int kill = 0; kill < 30; ++kill) {
        // The kills come from 0 to about 9.2 ms after the first finished flush, in order to strike
        // at different points of a save. Since ready() waits for round 1, a complete store must
        // exist each time.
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
