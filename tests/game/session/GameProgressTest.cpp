/*
 * Checks where the player is put when a scene opens, and what survives a journey, a kill or a
 * cleared game. Most tests store a checkpoint or a progression through GameProgressController,
 * open a scene again and read the truck's position or heading. The progress has to be stored
 * before the scene opens, since it is the loading that reads it. The last test runs the game in a
 * child process and kills it for real, then checks that money, parts, paint and position still fit
 * together.
 */
#include "engine/scene/Assets.h"
#include "game/devtools/drivers/StoryWalker.h"
#include "game/progression/ContentManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/GameplayAssets.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/truck/CarTeleporter.h"
#include "tests/support/KilledProcess.h"
#include "tests/support/TestDrive.h"
#include "tests/support/TestYard.h"

namespace test {

namespace {

using Progress = GameProgressController;

Vec3 TruckPosition() {
    return PlayerCar::ActiveInstance()->GetObject().Position();
}

// The frames after opening let the scene load and the truck be placed before a test reads its
// position.
void Reopen(TestGame& game, const std::string& scene) {
    QuorinSceneManager::OpenScene(scene);
    game.Frames(3);
}

} // namespace

TEST(GameProgress, ACheckpointThatLeadsNowhereStartsAtTheSpawnPoint) {
    TestGame game("AmberValley");
    // Each text fails in its own way: an unknown scene, a scene that is no valley, no point at
    // all, a point that belongs to the other valley, and one separator too many. Jetty does exist
    // in ColdWater, as the end of the test shows.
    for (const char* checkpoint : {"Atlantis#Jetty", "Menu#Jetty", "ColdWater", "AmberValley#Jetty", "a#b#c"}) {
        Progress::SetCurrentSaveJson(checkpoint);
        Reopen(game, "AmberValley");
        EXPECT_EQ(QuorinSceneManager::CurrentScene(), "AmberValley") << checkpoint;
        EXPECT_NEAR(TruckPosition().z, 12, 0.1f) << checkpoint;
    }
    // A good checkpoint outweighs the scene that is asked for: AmberValley is requested, yet
    // ColdWater opens.
    Progress::SetCheckpoint("ColdWater", "Jetty");
    Reopen(game, "AmberValley");
    EXPECT_EQ(QuorinSceneManager::CurrentScene(), "ColdWater");
    EXPECT_NEAR(TruckPosition().z, 196, 1);
}

TEST(GameProgress, TheTruckRestsAtEveryPointOfBothValleys) {
    for (const char* valley : {"AmberValley", "ColdWater"}) {
        TestGame game(valley);
        game.Frames(2);
        for (const Ref<IPOI>& point : World::FindAll<IPOI>()) {
            const Object& spawn = *point->SpawnPoint();
            CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), spawn.Position(), spawn.Rotation(),
                                                false);
            // Gives the suspension time to settle. A point that hangs in the air or lies on a
            // slope shows up as a wheel off the ground or as a drift of 0.6 or more.
            game.Seconds(0.7f);
            EXPECT_TRUE(PlayerCar::ActiveInstance()->GetVehicleController()->IsFullyGrounded()) << point->ID();
            EXPECT_LT(Distance(TruckPosition(), spawn.Position()), 0.6f) << point->ID();
        }
    }
}

TEST(GameProgress, APointSetsTheTruckDownFacingWhereTheStoryGoesOn) {
    constexpr float k_East = 1, k_West = -1;
    // The heading depends on where the next job begins or, once it is taken, where it leads. At
    // the ford with MISSION_01-004 the truck faces west towards Ada while the job is open, and
    // east after it was taken from her.
    const struct {
        const char *nextJob, *taken, *valley, *point;
        float facing;
    } cases[] = {{"MISSION_01-004", "", "AmberValley", "Checkpoint_Mill", k_East}, // begins at Ada's shop
                 {"MISSION_01-004", "", "AmberValley", "Checkpoint_Ford", k_West},
                 {"MISSION_01-004", "", "AmberValley", "Contractor_Moss", k_West},
                 {"MISSION_02-001", "", "AmberValley", "POI_Teresa", k_East}, // begins right there
                 {"MISSION_01-004", "Contractor_Ada", "AmberValley", "Checkpoint_Ford", k_East},
                 {"MISSION_04-001", "", "AmberValley", "Checkpoint_Ford", k_East}, // in the other valley
                 {"MISSION_04-001", "Old_dam", "ColdWater", "Checkpoint_Moor", k_West},
                 {"MISSION_04-002", "Contractor_Ada", "ColdWater", "Checkpoint_Gate_Cold", k_East},
                 {"MISSION_04-002", "Contractor_Ada", "ColdWater", "Checkpoint_Harbour", k_East}, // stops on both sides
                 {"MISSION_04-002", "Contractor_Ada", "ColdWater", "Checkpoint_Moor", k_West}};
    TestGame game("AmberValley");
    for (const auto& [nextJob, taken, valley, point, facing] : cases) {
        // The rows share one game, so the progress of the row before has to go first.
        Progress::ClearProgress();
        ContentManager::ProgressionLogic()->ForceCompleteRevealChain(Assets::Load<MissionConfig>(nextJob));
        // An empty text means that the job isn't taken yet. Otherwise the scene that holds the
        // giver must be open before the walker can take the job there.
        if (*taken) {
            Reopen(game, ContentManager::GetSceneName(ContentManager::FindSceneConfigWithPoi(taken)));
            StoryWalker::Take(taken);
        }
        Progress::SaveGame(valley, point);
        Reopen(game, valley);
        // East is +z, so multiplying by facing makes the right direction positive for both. 0.7
        // allows about 45 degrees to either side.
        EXPECT_GT(PlayerCar::ActiveInstance()->GetObject().Forward().z * facing, 0.7f) << nextJob << " at " << point;
    }

    // A race goes first.
    Progress::ClearProgress();
    ContentManager::ProgressionLogic()->ForceCompleteRevealChain(Assets::Load<MissionConfig>("MISSION_04-001"));
    // The run leads from the harbour back to the mill, so the truck has to face west, whatever the
    // story asks for.
    ContentManager::ProgressionLogic()->StartFastTravelRun("Fast_travel_Harbour", "Fast_travel_Mill");
    Progress::SaveGame("ColdWater", "Checkpoint_Harbour");
    Reopen(game, "ColdWater");
    EXPECT_LT(PlayerCar::ActiveInstance()->GetObject().Forward().z, -0.7f);
}

TEST(GameProgress, AJourneyWithoutAGateReloadsEvenItsOwnScene) {
    TestGame game("AmberValley");
    const Ref<SceneConfig> here = Assets::Load<SceneConfig>("AmberValley");
    // With true as the third argument the checkpoint is stored at once and no leaving is under way
    // after the call.
    OnSceneGatePOI::TeleportToOtherScenePOI(here, "Church", true, false);
    EXPECT_FALSE(QuorinSceneManager::IsLeavingScene);
    EXPECT_EQ(Progress::CurrentSaveJson(), "AmberValley#Church");

    // With false the scene is left and loaded again, which takes time. The truck then stands at
    // the windmill with its engine off, and the target is used up, so a later load isn't sent
    // there again.
    OnSceneGatePOI::TeleportToOtherScenePOI(here, "Windmill", false, false);
    game.Seconds(1.5f);
    EXPECT_NEAR(TruckPosition().z, 92, 1);
    EXPECT_FALSE(PlayerCar::ActiveInstance()->EngineIsRunning);
    EXPECT_FALSE(Progress::TargetSceneGateExists());
}

TEST(GameProgress, AJourneyToNowhereSavesNothingOrIsDropped) {
    TestGame game("AmberValley");
    // A config that belongs to no known scene. The journey has to stop before it writes a
    // checkpoint or a target, or the next load would follow half a journey.
    SceneConfig unlisted;
    OnSceneGatePOI::TeleportToOtherScenePOI(&unlisted, "Church", false, false);
    EXPECT_EQ(game.log.Take("Couldn't find scene for this config"), 1);
    EXPECT_EQ(Progress::CurrentSaveJson(), "");
    EXPECT_FALSE(QuorinSceneManager::IsLeavingScene || Progress::TargetSceneGateExists());

    // Here the scene exists and only the point doesn't, which shows no earlier than on loading.
    // The target is cleared then, so that it can't disturb the loads that follow.
    Progress::SetLoadTargetPoint("Moon", "AmberValley");
    Reopen(game, "AmberValley");
    EXPECT_EQ(game.log.Take("target POI not found [Scene_Name#POI = AmberValley#Moon] - clearing transfer"), 1);
    EXPECT_FALSE(Progress::TargetSceneGateExists());
}

TEST(GameProgress, ClearingTouchesOnlyTheActiveSlotsStory) {
    TestYard yard;
    // The bought parts are also held outside the keys written below, so the test checks that
    // clearing reaches them as well.
    CarPartsDatabase::SetBoughtParts({"ENG_Hill"});
    // Fills both slots under every known key, so that a key which clearing forgets, or wrongly
    // touches, shows by name.
    for (const std::string_view key : SaveKeyNames::AllKeys)
        for (const SaveSlotType slot : {SaveSlotType::FirstPass, SaveSlotType::Explore})
            Prefs::SetString(SaveSlot::Key(slot, key), "1");
    Progress::ClearProgress();

    std::vector<std::string_view> kept;
    for (const std::string_view key : SaveKeyNames::AllKeys) {
        // The plain key is the one of the first slot, which is active here; Explore puts a prefix
        // before it.
        if (Prefs::Has(key))
            kept.push_back(key);
        EXPECT_TRUE(Prefs::Has(SaveSlot::Key(SaveSlotType::Explore, key))) << key;
    }
    // These four outlive a new game. A new key that is to survive clearing has to be added here,
    // and one that belongs to the story must not turn up.
    EXPECT_THAT(kept, testing::ElementsAre("SavedSpot", "SavedCargo", "ACHIEVEMENTS_KEY", "PLAYTIME_SECONDS"));
    EXPECT_FALSE(yard.Part("ENG_Hill").IsBought());
}

TEST(GameProgress, AKillBeforeTheFirstFlagLeadsToTheStartAndLosesNothing) {
    TestDrive drive;
    // The script gives the truck money, moves it to 100 on the road and lets it fall there. With
    // no flag reached, accepting the popup leads back to the spawn point at z 12, hence the limit
    // of 13, and the 77 coins must still be there.
    const int exitCode = drive.Play(R"(
        0    scene AmberValley
        +2   AddCash 77
        +0   Place Road 100
        +0.2 call CommonObjectReferences.StartKillProcedure Fall
        +0.6 press PopupInput/Accept
        +0   wait CommonObjectReferences.IsKillPending == false WITHIN 1
        +0.1 expect PlayerSetup.MoneyValue == 77
        +0   expect TruckBody:Object.Position.z < 13
        +0   quit)");
    EXPECT_EQ(exitCode, 0) << drive.errors;
}

TEST(WorldSavePoints, OnlyMoveForwardAndAreLoadedOnce) {
    // Builds a spot whose index is the number after the double underscore and whose z is a hundred
    // times that: index 3 stands at z 300. Entering its trigger calls OnLocationSaved on the spot
    // itself. Double braces are literal ones for Format.
    const auto savePoint = [](int index) {
        return Format(R"({{"name": "Spot__{0}", "template": "world/TruckTrigger", "position": [0, 0.07, {0}00],
            "components": {{"SaveCheckpointController": {{"RespawnPoint": "."}},
                           "CollisionDetector": {{"OnEntered": [{{"target": ".", "call": "OnLocationSaved"}}]}}}}}})",
                      index);
    };
    TestYard yard(R"(, {"name": "Spots", "components": {"GameplayAssets": {"SavepointsRoot": "."}}, "children": [)" +
                  savePoint(3) + "," + savePoint(5) + "]}");
    // Puts the truck at z and returns what is stored afterwards. The frames are needed for the
    // trigger to notice it.
    const auto savedAt = [&](float z) {
        yard.car->TeleportTo({0, 0.07f, z}, FromEuler(0, 0, 0));
        yard.Frames(5);
        return Prefs::GetString("SavedSpot");
    };
    // An index from another scene doesn't count: 9 is higher than 3, yet the spot at 300 is saved.
    Prefs::SetString("SavedSpot", "Elsewhere__9");
    EXPECT_EQ(savedAt(300), "Test__3");
    EXPECT_EQ(savedAt(500), "Test__5");
    EXPECT_TRUE(Prefs::IsSaved()) << "for its bell has rung";
    // Going back to a lower spot leaves the higher one stored.
    EXPECT_EQ(savedAt(300), "Test__5");

    yard.Reload();
    GameplayAssets::ActiveInstance()->TryLoadingSave();
    EXPECT_EQ(GameplayAssets::ActiveInstance()->LoadedSaveIndex, 5);
    EXPECT_NEAR(TruckPosition().z, 500, 0.1f);
    // Called only to move the truck to a place without a spot. A second load must not pull it back
    // to 500.
    savedAt(100);
    GameplayAssets::ActiveInstance()->TryLoadingSave();
    EXPECT_NEAR(TruckPosition().z, 100, 0.1f);
}

// The child earns, buys, fits and saves without end. A round earns 100 coins and pays 40 for the one paint or the
// other, so a wallet that was lost, or a price that was paid without the part, shows in the sum.
TEST(GameProgress, ARealKillLosesNothingThatWasSaved) {
    TestGame game("AmberValley");
    for (int kill = 0; kill < 4; ++kill) {
        // Read before the game stops, because the sums below count only what this round of the
        // loop has earned.
        const int before = PlayerCar::ActiveInstance()->Setup()->MoneyValue();
        // The child starts the game again on the same saved data, so it mustn't be running here as
        // well.
        game.Stop();
        // The delay grows by 2300 microseconds with each kill, so that the four don't all strike
        // at the same point of a round.
        RunAndKill(std::chrono::microseconds(kill * 2300), [&](auto ready) {
            game.Restart();
            PlayerSetup& setup = *PlayerCar::ActiveInstance()->Setup();
            for (int round = 0;; ++round) {
                const std::string paint = round % 2 ? "COL_Teal" : "COL_Rust";
                setup.GainMoney(100);
                setup.TryBuyCarPart(TestYard::Part(paint));
                setup.MutateStoredData([&](PlayerData& record) { record.BodyColor = paint; });
                Progress::SaveGame("AmberValley", round % 2 ? "Church" : "Windmill");
                // The kill may come only after one whole round, which is why at least 60 coins can
                // be expected below.
                if (round == 0)
                    ready();
            }
        });
        game.Restart();
        const PlayerSetup& setup = *PlayerCar::ActiveInstance()->Setup();
        const int earned = setup.MoneyValue() - before;
        EXPECT_GE(earned, 60);
        // A finished round leaves 60. Killed between the earning and the purchase, the sum is 60n
        // + 100, which leaves 40: after two rounds, 120 + 100 = 220 and 220 % 60 = 40.
        EXPECT_THAT(earned % 60, testing::AnyOf(0, 40));
        // Paint and position are checked apart, since a kill between the two saves may leave the
        // new paint with the checkpoint of the round before.
        EXPECT_THAT(PartName(setup.Configuration.BodyColor), testing::AnyOf("COL_Teal", "COL_Rust"));
        EXPECT_TRUE(TestYard::Part(PartName(setup.Configuration.BodyColor)).IsBought());
        // The windmill lies at 92 and the church at 262.
        EXPECT_THAT(TruckPosition().z, testing::AnyOf(testing::FloatNear(92, 1), testing::FloatNear(262, 1)));
    }
}

} // namespace test
