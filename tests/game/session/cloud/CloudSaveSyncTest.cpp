/*
 * Checks which save is left when the local side and the cloud disagree, under failing, late and
 * missing answers. Each test puts progress on either side through CloudGame, starts the managers,
 * lets the sync settle and compares the progression text on both sides. More missions win, then
 * more pages, then the later time, while a new game or an import wins regardless. The last two
 * tests play random sequences against a small model of what has to be left. Prefs, the clock and
 * the flag for leaving a scene are shared state, so they are set before the step that reads them.
 */
#include "engine/console/Console.h"
#include "game/devtools/GameState.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "tests/game/session/cloud/CloudGame.h"

#include <random>

namespace test {
namespace {

// An empty or unreadable text counts as no missions, so a cleared slot compares equal to a due
// count of 0.
int MissionsOf(const std::string& progress) {
    const auto summary = ProgressionLogic::TryReadProgressSummary(progress);
    return summary ? int(summary->completedMissions.size()) : 0;
}

TEST(CloudSave, TheFurtherSideWinsWheneverAnotherRequestArrives) {
    // Both count one mission and one page. The additional entry doesn't weigh in but makes the
    // texts differ, so that a tie decided by time shows which side was taken.
    const std::string mine = Progress(1, 1) + "|dMine|1", theirs = Progress(1, 1);
    // The times mostly speak against the expected winner, to show that they decide only ties: two
    // missions at time 1 beat one mission with three pages at time 1000. In the last two rows the
    // counts are equal, so 9000 wins over 1000 and 999 doesn't.
    const struct {
        const char* row;
        std::string local, cloud;
        int64_t cloudTime; // the local one is 1000
        bool isNewGame, isCloudTaken;
    } cases[] = {
        {"a new game", Progress(0), Progress(5), 9000, true, false},
        {"an empty cloud", mine, "", 9000, false, false},
        {"nothing local", "", theirs, 1, false, true},
        {"more missions", Progress(1, 3), Progress(2), 1, false, true},
        {"fewer missions", Progress(2), Progress(1, 3), 9000, false, false},
        {"more pages", mine, Progress(1, 2), 1, false, true},
        {"fewer pages", mine, Progress(1), 9000, false, false},
        {"later", mine, theirs, 9000, false, true},
        {"earlier", mine, theirs, 999, false, false},
    };
    // Nine rows with three moments give 27 games. The additional request must change neither the
    // winner nor get lost, whichever step of the sync it falls into.
    for (const auto& it : cases)
        for (const Request during : {Request::SignIn, Request::Read, Request::Commit}) {
            SCOPED_TRACE(Format("{}, asked during request {}", it.row, during));
            CloudGame game;
            // Has to come before the save below, which is stamped with this time.
            Clock::SetUtcTicks(1000);
            game.PutInCloud(SnapshotOf(it.cloud, "", it.cloudTime).ToBytes());
            if (!it.local.empty())
                game.Save(it.local);
            // Marks the local side as the one that counts, so no missions win over the cloud's
            // five. The mark has to be gone once the upload is through, or it would go on beating
            // later cloud saves.
            if (it.isNewGame)
                CloudSaveSync::OnLocalProgressCleared(true);
            game.Start();
            // Where no such request comes, for example no commit because the cloud's save was
            // taken, the row goes on without the additional call.
            if (game.RunUntil([&] { return game.requests[during] > 0; }, 4))
                CloudSaveSync::RequestUpload();
            game.Settle();
            EXPECT_EQ(game.Local(), it.isCloudTaken ? it.cloud : it.local);
            EXPECT_EQ(game.InCloud(), game.Local());
            EXPECT_FALSE(Prefs::Has("SAVE_LOCAL_AUTHORITATIVE"));
        }
}

TEST(CloudSave, ANewGameReplacesTheCloudsButNotFromAMachineThatHadNone) {
    CloudGame game;
    game.Start();
    game.Save(Progress(5));
    game.Settle();
    // A machine that holds no save yet, and whose requests fail, so it can't know that the cloud
    // has five missions.
    game.MoveTo("new");
    game.script = [](Request) { return Fate{.fails = true}; };
    game.Start();
    game.Seconds(1);
    // Clearing nothing must not count as the wish to replace the cloud. Once the requests succeed,
    // the five missions win over the one played here.
    GameProgressController::ClearProgress();
    game.Save(Progress(1));
    game.Restart();
    game.script = nullptr;
    game.Start();
    game.Settle();
    EXPECT_EQ(game.Local(), Progress(5));
    EXPECT_EQ(game.InCloud(), Progress(5));

    GameProgressController::ClearProgress();
    // The second clearing finds nothing to clear, and it must not take back the mark that the
    // first has set.
    GameProgressController::ClearProgress();
    game.Save(Progress(1));
    game.Settle();
    EXPECT_EQ(game.InCloud(), Progress(1));
}

TEST(CloudSave, AClockThatWasAheadOnceRollsNothingBack) {
    CloudGame game;
    // The first session saves with a clock one day ahead, the later ones with the right time,
    // which is earlier than the stamp already stored.
    const int64_t now = Clock::UtcTicks(), day = 86400 * Clock::k_TicksPerSecond;
    for (int session = 0; session < 3; ++session) {
        game.Start();
        game.Settle();
        // The counts are equal in each session, so time alone decides. Session 2 has to find
        // Talk2, although it was saved at a lower clock than Talk1.
        EXPECT_EQ(game.Local(), session == 0 ? "" : Progress(1) + Format("|dTalk{}|1", session));
        Clock::SetUtcTicks(session == 0 ? now + day : now);
        game.Save(Progress(1) + Format("|dTalk{}|1", session + 1));
        game.Settle();
        game.Restart();
    }
}

TEST(CloudSave, WhatWasSavedLastIsUploadedOnQuitting) {
    CloudGame game;
    game.Start();
    game.Save(Progress(1));
    // Quits in the middle of the first sync, after the read was asked for and before the upload.
    game.RunUntil([&] { return game.requests[Request::Read] > 0; });
    game.Restart();
    EXPECT_EQ(game.InCloud(), Progress(1));
    game.Start();
    game.Settle();
    game.Save(Progress(2));
    // Here the sync is idle and the upload is still waiting for further saves, so quitting has to
    // send it without the delay.
    game.Restart();
    EXPECT_EQ(game.InCloud(), Progress(2));

    game.Start();
    game.Settle();
    game.Save(Progress(3));
    // Requests now get no answer at all. Stopping must give up waiting, or the test would hang
    // here.
    game.Services().script = [](Request) { return Fate{.answers = {}}; };
    game.Stop(); // all the same
}

TEST(CloudSave, SavesInQuickSuccessionMakeOneUploadAndEqualSidesNone) {
    CloudGame game;
    game.Start();
    game.Settle();
    // Both sides are empty, hence equal, and nothing is written.
    EXPECT_EQ(game.requests[Request::Commit], 0);
    for (int missions = 1; missions <= 3; ++missions) {
        game.Save(Progress(missions));
        // A second is shorter than the delay before an upload, so each save pushes it back and
        // only the last is sent.
        game.Seconds(1);
    }
    game.Settle();
    // One read at the start and one before the upload, which looks at the cloud again before it
    // replaces it.
    EXPECT_EQ(game.requests[Request::Read], 2);
    EXPECT_EQ(game.requests[Request::Commit], 1);

    game.Restart();
    game.Start();
    game.Settle();
    EXPECT_EQ(game.requests[Request::Commit], 1);
    // Equal sides are also not applied, which would rewrite the local save for nothing.
    EXPECT_EQ(game.log.Take("Applied cloud save"), 0);

    game.Save(Progress(4));
    // A paused app may not come back, so the upload goes at once: half a second is enough here,
    // while the saves above waited longer than one.
    Application::SetPaused(true);
    game.Seconds(0.5f);
    EXPECT_EQ(game.InCloud(), Progress(4));
}

TEST(CloudSave, ANewGameDuringACommitStillWins) {
    CloudGame game;
    game.Start();
    game.Save(Progress(5));
    // The five missions are already on their way to the cloud, so the clearing needs a second
    // commit to undo them.
    ASSERT_TRUE(game.RunUntil([&] { return game.requests[Request::Commit] > 0; }));
    GameProgressController::ClearProgress();
    game.Settle();
    EXPECT_EQ(game.Local(), "");
    EXPECT_EQ(game.InCloud(), "");
}

TEST(CloudSave, WhatIsFoundDuringGameplayWaitsForTheTitle) {
    CloudGame game;
    game.PutInCloud(SnapshotOf(Progress(3)).ToBytes());
    game.Save(Progress(1));
    game.Start();
    // While this is set the save can't be exchanged under the player. The cloud's three missions
    // are held back, and nothing is committed over them.
    QuorinSceneManager::IsLeavingScene = true;
    game.Settle();
    CloudSaveSync::ApplyPendingCloudSave();
    EXPECT_EQ(game.Local(), Progress(1));
    EXPECT_EQ(game.requests[Request::Commit], 0);
    QuorinSceneManager::IsLeavingScene = false;
    CloudSaveSync::ApplyPendingCloudSave();
    // The kill drops what wasn't flushed, so this shows that applying a cloud save writes it to
    // disk right away.
    game.Kill();
    EXPECT_EQ(game.Local(), Progress(3));
    // The time comes with the save and isn't the moment of applying. A fresh stamp would make an
    // old save look newer than it is.
    EXPECT_EQ(Prefs::GetString("SAVE_TIMESTAMP_UTC"), "1000");
}

TEST(CloudSave, BothSidesKeepTheirAchievementsAndTheLongerPlayTime) {
    // The first two rounds have nothing local and take the cloud's save, once with the other slot
    // active. In the third the local side is further and is uploaded.
    for (const auto& [active, missions] : {std::pair(FirstPass, 0), {Explore, 0}, {FirstPass, 5}}) {
        CloudGame game;
        if (missions > 0)
            game.Save(Progress(missions));
        SaveSnapshot cloud = SnapshotOf(Progress(3));
        cloud.prefs.insert(cloud.prefs.end(), {{"ACHIEVEMENTS_KEY", "kettle_on"}, {"PLAYTIME_SECONDS", "10"}});
        game.PutInCloud(cloud.ToBytes());
        Prefs::SetString("PLAYTIME_SECONDS", "20.5");
        SaveSlot::SetActive(active);
        game.Start();
        AchievementManager::ActiveInstance()->ReportManual("game_completed");
        game.Settle();
        // The manager has read its achievements before the cloud's came in. One more report and a
        // flush show that it goes on with the joined set instead of writing its old one over it.
        AchievementManager::ActiveInstance()->ReportHornUsed();
        AchievementManager::ActiveInstance()->FlushToDisk();
        EXPECT_THAT(Prefs::GetString("ACHIEVEMENTS_KEY"),
                    testing::AllOf(testing::HasSubstr("kettle_on"), testing::HasSubstr("game_completed")));
        EXPECT_EQ(Prefs::GetString("PLAYTIME_SECONDS"), "20.5");
        // Only an upload carries the local achievement to the cloud, and only the third round
        // makes one.
        EXPECT_EQ(Contains(game.CloudBytes(), "game_completed"), missions > 0);
        EXPECT_TRUE(Contains(game.CloudBytes(), "kettle_on"));
    }
}

TEST(CloudSave, AchievementsMeetAlsoWhenOnlyTheOtherSlotGoesOn) {
    CloudGame game;
    SaveSnapshot cloud = SnapshotOf(Progress(3));
    game.PutInCloud(cloud.ToBytes());
    game.Start();
    game.Settle();
    cloud.prefs.push_back({"ACHIEVEMENTS_KEY", "kettle_on"});
    // Changes the cloud after the first sync, as another machine would. The first slot's progress
    // is the same as before, so only its achievements are new.
    game.PutInCloud(cloud.ToBytes());
    CloudSaveSync::SwitchSlot(Explore);
    game.Save(Progress(1));
    game.Settle();
    EXPECT_EQ(game.InCloud(Explore), Progress(1));
    // The upload for Explore replaces the whole file, so it has to take along what it read of the
    // other slot.
    EXPECT_TRUE(Contains(game.CloudBytes(), "kettle_on"));
}

TEST(CloudSave, ABadFileNeverChangesTheSaveAndANewerOneIsLeftAlone) {
    const std::string whole = SnapshotOf(Progress(9)).ToBytes();
    // Half a file, no JSON, JSON of the wrong kind, a version without content, and a version above
    // the current 3. The last one also has unreadable content, so the version must be looked at
    // first.
    const struct {
        std::string bytes;
        bool isNewer;
    } files[] = {{whole.substr(0, whole.size() / 2), false},
                 {"hello", false},
                 {"[]", false},
                 {R"({"version": 3})", false},
                 {R"({"version": 4, "prefs": 7})", true}};
    for (const auto& [bytes, isNewer] : files) {
        SCOPED_TRACE(bytes);
        CloudGame game;
        game.PutInCloud(bytes);
        game.Start();
        game.Save(Progress(1));
        WriteFile(GameState::ExportDirectory() / "bad.json", bytes);
        // The same bytes also go through the loading by hand, which has to refuse them before the
        // sync meets them in the cloud.
        GameState::Load("bad");
        EXPECT_EQ(game.log.Take(isNewer ? "Load rejected" : "Not a save snapshot"), 1);
        game.Settle();
        EXPECT_GE(game.log.Take(isNewer ? "newer game version (4)" : "unreadable"), 1);
        EXPECT_EQ(game.Local(), Progress(1));
        // A damaged file is put aside and replaced by the local save. A newer one stays untouched,
        // because a later game version can still read it.
        EXPECT_EQ(game.CloudBytes() == bytes, isNewer);
        EXPECT_EQ(game.KeptCopies(), isNewer ? 0 : 1);
    }
}

TEST(CloudSave, AFurtherSaveThatCanNotBeReadWholeReplacesNothingAndIsKeptAside) {
    const std::string whole = SnapshotOf(Progress(9)).ToBytes();
    // All four claim nine missions and would beat the local one if they were accepted. They have a
    // coin count that is no number, an empty player record, a lost separator between two missions,
    // and a size above the limit that comes from trailing spaces alone.
    for (const std::string& bytes : {
             ReplaceAll(whole, "{}", R"({\"Currency_Coins\":\"many\"})"),
             ReplaceAll(whole, "{}", ""),
             ReplaceAll(whole, "|m8", "m8"),
             whole + std::string(PlayGamesManager::MaxSaveSize, ' '),
         }) {
        CloudGame game;
        game.PutInCloud(bytes);
        game.Save(Progress(1));
        game.Start();
        game.Settle();
        EXPECT_EQ(game.Local(), Progress(1));
        EXPECT_EQ(game.InCloud(), Progress(1));
        EXPECT_EQ(game.KeptCopies(), 1);
    }

    CloudGame game;
    const Path file = game.options.cloudFolder / "progress.sav";
    WriteFile(file, "");
    // Makes a file of 2^40 bytes, so its size has to be checked before its content is read into
    // memory. It can't be copied aside either, so it must stay as it is.
    std::filesystem::resize_file(file, uint64_t(1) << 40);
    game.Save(Progress(1));
    game.Start();
    // A fixed time instead of Settle, since the sync doesn't have to finish with such a file.
    game.Seconds(40);
    EXPECT_EQ(std::filesystem::file_size(file), uint64_t(1) << 40);
    EXPECT_GT(game.log.Take("File too large"), 0);
}

TEST(CloudSave, OneThatWasDamagedInTheCloudStaysOnTheMachineThatHoldsItWhole) {
    CloudGame game;
    game.Start();
    game.Save(Progress(9));
    game.Settle();
    // A number where a text belongs makes the player record unreadable, though the nine missions
    // still count.
    game.PutInCloud(ReplaceAll(game.CloudBytes(), R"(\"Engine\":\"\")", R"(\"Engine\":7)"));
    game.MoveTo("other");
    game.Save(Progress(1));
    game.Start();
    game.Settle();
    // The other machine can't take the damaged save, so its single mission replaces it.
    EXPECT_EQ(game.InCloud(), Progress(1));
    game.MoveTo("");
    game.Start();
    game.Settle();
    // The first machine still has its nine missions whole. They are further than the cloud's one
    // and go back up.
    EXPECT_EQ(game.Local(), Progress(9));
    EXPECT_EQ(game.InCloud(), Progress(9));
}

TEST(CloudSave, AnExportComesBackByImportAndWinsOverTheCloud) {
    CloudGame game;
    game.Start();
    game.Save(Progress(1));
    Console::Run("GameState.AutoExport.On");
    GameState::MarkMissionCompleted("a/b:c");
    GameState::OnGameSaved();
    // The mark is used up by the first save, so the second one exports nothing more.
    GameState::OnGameSaved();
    const std::vector<Path> files = FilesBelow(game.data.path / "Desktop/Dunmoray/Saves");
    ASSERT_EQ(files.size(), 1u);
    // Characters that can't stand in file names become underscores.
    EXPECT_TRUE(files[0].string().ends_with("_a_b_c.json"));
    Console::Run("GameState.List");
    EXPECT_EQ(game.log.Take("_a_b_c  (desktop)"), 1);

    game.Save(Progress(4));
    CloudSaveSync::SwitchSlot(Explore);
    game.Save(Progress(7));
    game.Settle();
    // The export holds only the first slot and is loaded while Explore is active, so it must go to
    // its own slot and leave the seven missions alone.
    GameState::Load(files[0].stem());
    // Both the import and its right to win have to be on disk already, or the four missions in the
    // cloud would beat the one that was loaded.
    game.Kill();
    game.Start();
    game.Settle();
    EXPECT_EQ(game.InCloud(FirstPass), Progress(1));
    EXPECT_EQ(game.InCloud(Explore), Progress(7));
}

// CLOUD_RUNS=200 makes a longer sweep. A failure names its seed, which alone decides the run.
int Runs() {
    // Read when the tests are registered, before any of them runs.
    const char* asked = std::getenv("CLOUD_RUNS");
    return asked ? std::atoi(asked) : 40;
}

constexpr int k_SeedsInATest = 10;
class CloudSaveAtRandom : public testing::TestWithParam<int> {};
// The parameter is the first seed of a block: 40 runs give 0, 10, 20 and 30. A number that is no
// multiple of ten is rounded up, so 45 plays 50 seeds.
INSTANTIATE_TEST_SUITE_P(Seeds, CloudSaveAtRandom, testing::Range(0, Runs(), k_SeedsInATest));

TEST_P(CloudSaveAtRandom, TheRightProgressIsLeftWhateverHappensInWhateverOrder) {
    for (int seed = GetParam(); seed < GetParam() + k_SeedsInATest; ++seed) {
        SCOPED_TRACE(Format("seed {}", seed));
        std::mt19937 random(seed);
        CloudGame game;
        // The model: how many missions each slot has to end with. The first sync below runs
        // without trouble, so that both sides start out from it.
        std::array<int, 2> due{int(random() % 5), int(random() % 5)}; // missions, by slot
        game.PutInCloud(SnapshotOf(Progress(due[0]), Progress(due[1])).ToBytes());
        game.Start();
        game.Settle();
        game.script = [&](Request) {
            // Four of nine requests go well. The others fail, get no answer, or are answered after
            // the listed delays, one of them twice.
            const Fate fates[] = {{},
                                  {},
                                  {},
                                  {},
                                  {.fails = true},
                                  {.answers = {}},
                                  {.answers = {5}},
                                  {.answers = {0.1, 7}},
                                  {.answers = {65}}};
            return fates[random() % std::size(fates)];
        };
        for (int turn = 0; turn < 16; ++turn) {
            const SaveSlotType slot = SaveSlot::Active();
            const int next = MissionsOf(game.Local(slot)) + 1;
            switch (random() % 9) {
            case 0:
            case 1:
            case 2:
                game.Save(Progress(next));
                // A save that is behind what is due must not lower it, as the further progress has
                // to win in the end. Only a new game or an import may do that.
                due[int(slot)] = std::max(due[int(slot)], next);
                break;
            case 3:
                GameProgressController::ClearProgress();
                // A new game counts as the player's wish and wins over the cloud, however far that
                // was.
                due[int(slot)] = 0;
                break;
            case 4:
                CloudSaveSync::SwitchSlot(slot == Explore ? FirstPass : Explore);
                break;
            case 5:
                // An import replaces the first slot, even with less progress and whichever slot is
                // active. The other slot keeps what is due to it.
                due[0] = random() % 3;
                ASSERT_TRUE(CloudSaveSync::ImportLocal(SnapshotOf(Progress(due[0]))));
                break;
            case 6:
                game.Kill();
                game.Start();
                break;
            default:
                PlayGamesManager::TryManualSignIn();
            }
            // The waits range from none to longer than most answers, so that the next turn falls
            // before, into or after a running sync.
            game.Seconds(std::array{0.0f, 0.2f, 2.3f, 4.0f, 35.0f}[random() % 5]);
        }

        game.script = nullptr;
        // Twice the longest delay of 65, so that even a request that followed such an answer is
        // through. Late answers must not undo anything after the check.
        game.Seconds(130); // for every answer that is still to come
        // An earlier sign-in may have failed, and without one the upload below would go nowhere.
        PlayGamesManager::TryManualSignIn();
        game.Seconds(1);
        CloudSaveSync::RequestUpload();
        game.Settle();
        for (const SaveSlotType slot : {FirstPass, Explore}) {
            ASSERT_EQ(MissionsOf(game.Local(slot)), due[int(slot)]) << ToText(slot);
            ASSERT_EQ(MissionsOf(game.InCloud(slot)), due[int(slot)]) << ToText(slot);
        }
    }
}

// Two machines, each with a clock that is up to a day off. The careful half of the players has a network, waits for the
// title and quits; the others play without the cloud too, and are killed at any time.
TEST_P(CloudSaveAtRandom, TheFurtherStoryOfTwoMachinesSurvivesAndACarefulPlayerLosesNothing) {
    for (int seed = GetParam(); seed < GetParam() + k_SeedsInATest; ++seed) {
        SCOPED_TRACE(Format("seed {}", seed));
        std::mt19937 random(seed);
        CloudGame game;
        int64_t now = Clock::UtcTicks();
        std::uniform_int_distribution<int64_t> upToADay(0, 86400 * Clock::k_TicksPerSecond);
        // The difference of two values of up to a day, so each clock is between one day behind and
        // one day ahead.
        const std::array clockErrors{upToADay(random) - upToADay(random), upToADay(random) - upToADay(random)};
        // Odd seeds are careful and even ones aren't, so each block of ten has five of both.
        const bool isCareful = seed % 2;
        int mostMissions = 0;
        size_t partsBought = 0;

        // Moving stops the game on the machine used before, which is the quitting that sends its
        // last save. The clock is set before Start, so that the sync sees this machine's own time.
        const auto startOn = [&](int machine, bool isOnline) {
            game.MoveTo(machine ? "laptop" : "home");
            Clock::SetUtcTicks(now + clockErrors[machine]);
            game.script = [isOnline](Request) { return Fate{.fails = !isOnline}; };
            game.Start();
            game.Seconds(std::array{0.0f, 0.2f, 4.0f}[random() % 3]);
        };
        for (int session = 0; session < 8; ++session) {
            const int machine = random() % 2;
            // A careful player is online in each session, the other one in about two of three.
            startOn(machine, isCareful || random() % 3 > 0);
            if (isCareful)
                game.Settle();
            QuorinSceneManager::IsLeavingScene = true; // as while driving: nothing is taken over
            for (int turn = random() % 4; turn > 0; --turn) {
                // Up to two hours pass in a turn, far less than the clocks may differ, so the
                // stamps alone can't tell which machine was played last.
                now += upToADay(random) / 12;
                Clock::SetUtcTicks(now + clockErrors[machine]);
                int missions = MissionsOf(game.Local());
                // A turn brings either a mission or a part. The mission goes on from what this
                // machine knows, which may be behind the other, so the most missions are kept as a
                // maximum over both.
                if (random() % 2)
                    mostMissions = std::max(mostMissions, ++missions);
                else
                    game.Buy(Format("Part{}", ++partsBought));
                // Also after a mere purchase, because only this asks for an upload.
                game.Save(Progress(missions));
                game.Seconds(std::array{0.0f, 0.3f, 2.3f, 4.0f}[random() % 4]);
            }
            if (!isCareful && random() % 3 == 0)
                game.Kill();
        }

        // Twice over: the first round brings both machines' progress to the cloud, and the second
        // gives home what the laptop had still kept to itself.
        for (const int machine : {0, 1, 0, 1}) {
            startOn(machine, true);
            game.Settle();
        }
        ASSERT_EQ(MissionsOf(game.Local()), mostMissions);
        ASSERT_EQ(game.InCloud(), game.Local());
        // Parts are promised only to the careful player. For the others the further story wins as
        // a whole, and parts bought on the side that was behind go with it.
        if (const auto data = PlayerDataLoader::LoadData(); isCareful && partsBought > 0)
            ASSERT_EQ(data->ReadyParts.size(), partsBought);
    }
}

} // namespace
} // namespace test
