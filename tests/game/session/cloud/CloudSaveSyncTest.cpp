#include "engine/console/Console.h"
#include "game/devtools/GameState.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "tests/game/session/cloud/CloudGame.h"

#include <random>

namespace test {
namespace {

int MissionsOf(const std::string& progress) {
    const auto summary = ProgressionLogic::TryReadProgressSummary(progress);
    return summary ? summary->completedMissions : 0;
}

TEST(CloudSave, TheFurtherSideWinsWheneverAnotherRequestArrives) {
    const std::string mine = Progress(1, 1) + "|dMine|1", theirs = Progress(1, 1);
    const struct {
        const char* row;
        std::string local, cloud;
        int64_t cloudTime; // the local one is 1000
        bool isNewGame, cloudWins;
    } cases[] = {
        {"a new game", Progress(0), Progress(5), 2000, true, false},
        {"an empty cloud", mine, "", 2000, false, false},
        {"nothing local", "", theirs, 1, false, true},
        {"more missions", Progress(1, 3), Progress(2), 1, false, true},
        {"fewer missions", Progress(2), Progress(1, 3), 2000, false, false},
        {"more pages", mine, Progress(1, 2), 1, false, true},
        {"fewer pages", mine, Progress(1), 2000, false, false},
        {"later", mine, theirs, 1001, false, true},
        {"earlier", mine, theirs, 999, false, false},
    };
    for (const auto& it : cases)
        for (const Request during : {Request::SignIn, Request::Read, Request::Commit}) {
            SCOPED_TRACE(Format("{}, asked during request {}", it.row, during));
            CloudGame game;
            Clock::SetUtcTicks(1000);
            game.PutInCloud(SnapshotOf(it.cloud, "", it.cloudTime).ToBytes());
            game.Save(it.local);
            if (it.isNewGame)
                CloudSaveSync::OnLocalProgressCleared();
            game.Start();
            if (game.RunUntil([&] { return game.requests[during] > 0; }, 4))
                CloudSaveSync::RequestUpload();
            game.Settle();
            EXPECT_EQ(game.Local(), it.cloudWins ? it.cloud : it.local);
            EXPECT_EQ(game.InCloud(), game.Local());
            EXPECT_FALSE(Prefs::Has("SAVE_LOCAL_AUTHORITATIVE"));
        }
}

TEST(CloudSave, SavesInQuickSuccessionMakeOneUploadAndEqualSidesNone) {
    CloudGame game;
    game.Start();
    game.Settle();
    EXPECT_EQ(game.requests[Request::Commit], 0);
    for (int missions = 1; missions <= 3; ++missions) {
        game.Save(Progress(missions));
        game.Seconds(1);
    }
    game.Settle();
    EXPECT_EQ(game.requests[Request::Read], 2);
    EXPECT_EQ(game.requests[Request::Commit], 1);

    game.Restart();
    game.Start();
    game.Settle();
    EXPECT_EQ(game.requests[Request::Commit], 1);
    EXPECT_EQ(game.log.Take("Applied cloud save"), 0);

    game.Save(Progress(4));
    Application::SetPaused(true);
    game.Seconds(0.5f);
    EXPECT_EQ(game.InCloud(), Progress(4));
}

TEST(CloudSave, ANewGameDuringACommitStillWins) {
    CloudGame game;
    game.Start();
    game.Save(Progress(5));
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
    QuorinSceneManager::IsLeavingScene = true;
    game.Settle();
    CloudSaveSync::ApplyPendingCloudSave();
    EXPECT_EQ(game.Local(), Progress(1));
    EXPECT_EQ(game.requests[Request::Commit], 0);
    QuorinSceneManager::IsLeavingScene = false;
    CloudSaveSync::ApplyPendingCloudSave();
    game.Kill();
    EXPECT_EQ(game.Local(), Progress(3));
    EXPECT_EQ(Prefs::GetString("SAVE_TIMESTAMP_UTC"), "1000");
}

TEST(CloudSave, BothSidesKeepTheirAchievementsAndTheLongerPlayTime) {
    for (const SaveSlotType active : {FirstPass, Explore}) {
        CloudGame game;
        SaveSnapshot cloud = SnapshotOf(Progress(3));
        cloud.prefs.insert(cloud.prefs.end(), {{"ACHIEVEMENTS_KEY", "kettle_on"}, {"PLAYTIME_SECONDS", "10"}});
        game.PutInCloud(cloud.ToBytes());
        Prefs::SetString("PLAYTIME_SECONDS", "20.5");
        SaveSlot::SetActive(active);
        game.Start();
        AchievementManager::ActiveInstance()->ReportManual("game_completed");
        game.Settle();
        AchievementManager::ActiveInstance()->ReportHornUsed();
        AchievementManager::ActiveInstance()->FlushToDisk();
        EXPECT_THAT(Prefs::GetString("ACHIEVEMENTS_KEY"),
                    testing::AllOf(testing::HasSubstr("kettle_on"), testing::HasSubstr("game_completed")));
        EXPECT_EQ(Prefs::GetString("PLAYTIME_SECONDS"), "20.5");
    }
}

TEST(CloudSave, ABadFileNeverChangesTheSaveAndANewerOneIsLeftAlone) {
    const std::string whole = SnapshotOf(Progress(9)).ToBytes();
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
        GameState::Load("bad");
        EXPECT_EQ(game.log.Take(isNewer ? "Load rejected" : "Not a save snapshot"), 1);
        game.Settle();
        EXPECT_GE(game.log.Take(isNewer ? "newer game version (4)" : "unreadable"), 1);
        EXPECT_EQ(game.Local(), Progress(1));
        EXPECT_EQ(game.CloudBytes() == bytes, isNewer);
    }
}

TEST(CloudSave, AnExportComesBackByImportAndWinsOverTheCloud) {
    CloudGame game;
    game.Start();
    game.Save(Progress(1));
    Console::Run("GameState.AutoExport.On");
    GameState::MarkMissionCompleted("a/b:c");
    GameState::OnGameSaved();
    GameState::OnGameSaved();
    const std::vector<Path> files = FilesBelow(game.data.path / "Desktop/Dunmoray/Saves");
    ASSERT_EQ(files.size(), 1u);
    EXPECT_TRUE(files[0].string().ends_with("_a_b_c.json"));
    Console::Run("GameState.List");
    EXPECT_EQ(game.log.Take("_a_b_c  (desktop)"), 1);

    game.Save(Progress(4));
    CloudSaveSync::SwitchSlot(Explore);
    game.Save(Progress(7));
    game.Settle();
    GameState::Load(files[0].stem());
    game.Kill();
    game.Start();
    game.Settle();
    EXPECT_EQ(game.InCloud(FirstPass), Progress(1));
    EXPECT_EQ(game.InCloud(Explore), Progress(7));
}

// A failure names its seed, which alone decides the run.
constexpr int k_SeedsInATest = 25;
class CloudSaveAtRandom : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Seeds, CloudSaveAtRandom, testing::Range(0, 200, k_SeedsInATest));

TEST_P(CloudSaveAtRandom, TheRightProgressIsLeftWhateverHappensInWhateverOrder) {
    for (int seed = GetParam(); seed < GetParam() + k_SeedsInATest; ++seed) {
        SCOPED_TRACE(Format("seed {}", seed));
        std::mt19937 random(seed);
        CloudGame game;
        std::array<int, 2> due{int(random() % 5), int(random() % 5)}; // missions, by slot
        game.PutInCloud(SnapshotOf(Progress(due[0]), Progress(due[1])).ToBytes());
        game.script = [&](Request) {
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
        game.Start();
        for (int turn = 0; turn < 16; ++turn) {
            const SaveSlotType slot = SaveSlot::Active();
            const int next = MissionsOf(game.Local(slot)) + 1;
            switch (random() % 9) {
            case 0:
            case 1:
            case 2:
                game.Save(Progress(next));
                due[int(slot)] = std::max(due[int(slot)], next);
                break;
            case 3:
                GameProgressController::ClearProgress();
                due[int(slot)] = 0;
                break;
            case 4:
                CloudSaveSync::SwitchSlot(slot == Explore ? FirstPass : Explore);
                break;
            case 5:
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
            game.Seconds(std::array{0.0f, 0.2f, 2.3f, 4.0f, 35.0f}[random() % 5]);
        }

        game.script = nullptr;
        game.Seconds(130); // for every answer that is still to come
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

} // namespace
} // namespace test
