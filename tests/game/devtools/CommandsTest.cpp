/*
 * Runs developer commands through the console, as a person would type them, and checks the logged
 * answer, the state of the game or both. Most answers are compared by a fragment that must turn up
 * exactly once. State carries over from one command to the next within a test, so the order of a
 * list of commands is part of what it checks. The later tests drive debug components, a key and a
 * device setting in place of commands. TestGame gives a bare world or a named scene, TestYard one
 * with a truck and its progression.
 */
#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/RecordingDevice.h"
#include "game/devtools/AbTestSwitches.h"
#include "game/devtools/GarageCheats.h"
#include "game/devtools/drivers/StoryWalker.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/showcase/DemoAndDebug.h"
#include "game/screens/showcase/UITimerPopup.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

using Cases = std::initializer_list<std::pair<const char*, const char*>>;

// Takes an answer out of the log as soon as it is counted, so a later command may give the same
// answer and still be expected once. The command is added to the failure text because the cases
// share one line.
void ExpectAnswers(TestGame& game, Cases cases) {
    for (const auto& [command, answer] : cases) {
        Console::Run(command);
        EXPECT_EQ(game.log.Take(answer), 1) << command;
    }
}

TEST(Commands, SayWhatTheyLackInAnEmptyWorld) {
    TestGame game;
    // Arguments are checked before the world is: a damage of -5 is refused for its value, while 1
    // gets as far as the missing truck. With no missions loaded the last index is 0 - 1, hence the
    // range 0..-1.
    ExpectAnswers(game, {{"AddCash 1", "AddCash: PlayerCar/Setup not available."},
                         {"AddCurrencyScrap 0", "AddScrap: count must be > 0."},
                         {"AddScrap 1", "PackingViewManager not available"},
                         {"Garage", "garage view not available"},
                         {"HUD.Hide", "HUD.Hide: gameplay view not available."},
                         {"Damage -5 0", "must allow a positive damage value"},
                         {"Damage 1 2", "PlayerCar/PlayerCargo not available"},
                         {"PrintCargo", "not available in this scene"},
                         {"Camera.Free", "no camera available"},
                         {"Camera.RawFollow", "no follow target available"},
                         {"Camera.Save 13", "range 1..12"},
                         {"Exchange", "no free OnScenePOI"},
                         {"Dialog X", "ContentManager is not available"},
                         {"UnlockPart \" \"", "empty query"},
                         {"UnlockCollectible all", "collectibles not available"},
                         {"Mission 0", "range 0..-1"},
                         {"logs Balance HideTimer", "It has not logged that"},
                         {"source Nothing", "There is no object"},
                         {"ShowFPS perhaps", "should be 1 or 0"}});
}

TEST(Commands, UnlockByWordNumberOrPieceOfAName) {
    TestYard yard;
    // Indices start at 0, so collectible 3 is PAGE_4. It is already found when "all" runs, which
    // therefore unlocks 7 of the 8. A fragment that fits several names unlocks nothing and lists
    // them, and "list" is a command for collectibles but just an unmatched name for parts.
    ExpectAnswers(yard, {{"UnlockPart hill", "unlocked 'ENG_Hill' (PART_ENG_HILL)."},
                         {"UnlockPart 3", "part(s) in category Wheels."},
                         {"UnlockPart skl_horn", "unlocked 'SKL_Horn'"},
                         {"UnlockPart sus_", "multiple parts. Be more specific:\n - SUS_Cart [Suspension]"},
                         {"UnlockPart list", "no part matches 'list'.\nUse 'all', a category (Engine, "},
                         {"UnlockCollectible 3", "UnlockCollectible: unlocked 'PAGE_4'."},
                         {"UnlockCollectible page_4", "'PAGE_4' is already found"},
                         {"UnlockCollectible -1", "index must be in range 0..7."},
                         {"UnlockCollectible list", "\n - 3: PAGE_4 [found]"},
                         {"UnlockCollectible all", "unlocked 7 collectible(s), total 8."},
                         {"UnlockFastTravel mill", "unlocked 'Fast_travel_Mill ("},
                         {"UnlockFastTravel fast", "matches multiple fast travel points"}});
    EXPECT_TRUE(yard.Part("ENG_Hill").IsUnlocked());
}

TEST(Commands, ShadowsComeBackAsTheyWereHoweverOftenSwitchedOff) {
    TestGame game;
    Quality::SetLevel(3);
    // The second "Shadows 0" is the point here: it must not remember the switched-off state as the
    // one to return to, or the next "Shadows 1" would not find 140 again.
    ExpectAnswers(game, {{"Shadows 1", "Soft, distance 140"},
                         {"Shadows 0", "Shadows: Off"},
                         {"Shadows 0", "Shadows: Off"},
                         {"Shadows 1", "Soft, distance 140"},
                         {"Shadows 0", "Shadows: Off"}});
    // This scene brings its own shadow distance while shadows are off. They have to stay off, and
    // switching them on must then use 90 and not the 140 from before.
    game.LoadScene(R"([{"components": {"CommonObjectsController": {"HQShadowDistance": 90}}}])");
    ExpectAnswers(game, {{"Shadows", "Shadows: Off"}, {"Shadows 1", "Soft, distance 90"}});
}

TEST(Commands, AHighMeshThresholdMakesMeshesCoarserUntilTheLevelChanges) {
    TestGame game("AmberValley");
    game.Seconds(1);
    // Without recording there would be no last picture whose draws could be counted.
    Rendering::Recorder().SetRecording(true);
    // Renders a frame and adds up the triangles of the scene pass: three indices make one,
    // multiplied by the instances of the draw.
    const auto triangles = [&] {
        game.Frames();
        size_t count = 0;
        for (const Draw& draw : Rendering::Recorder().LastPicture().DrawsOf(PassKind::Scene))
            count += draw.mesh->Data().indices.size() / 3 * draw.instances.count;
        return count;
    };
    const size_t whole = triangles();
    // The refused 0 must leave the threshold alone; 20 is the first value here that changes it.
    ExpectAnswers(game, {{"MeshLod.Threshold", "MeshLod.Threshold: 1 (quality level 5 'Ultra')."},
                         {"MeshLod.Threshold 0", "the value must be greater than 0."},
                         {"MeshLod.Threshold 20", "MeshLod.Threshold: 20 "}});
    // Whole numbers only: the count has to fall by more than about a tenth, enough to tell coarser
    // meshes from a small change in what is drawn.
    EXPECT_LT(triangles(), 9 * whole / 10);
    // Level 5 is already the current one, yet setting it again must drop the override and bring
    // back the exact count.
    Quality::SetLevel(5);
    EXPECT_EQ(triangles(), whole);
}

TEST(Commands, MissionPutsTheTruckAtAnyJobWithThatOnOffer) {
    TestGame game("AmberValley");
    for (size_t index = 0; index < ContentManager::GetAllMissions().size(); ++index) {
        const Ref<MissionConfig> mission = ContentManager::GetAllMissions()[index];
        SCOPED_TRACE(mission->MissionId);
        // Held to see the old truck go: the reference turns empty once that truck is destroyed,
        // which shows that the jump has replaced it. Reading the active truck earlier could give
        // the old one.
        const Ref<PlayerCar> before = PlayerCar::ActiveInstance();
        Console::Run(Format("Mission {}", index));
        ASSERT_TRUE(game.RunUntil([&] { return !before; }));
        game.Frames(2);
        const std::string& point = mission->Steps.front().POI;
        EXPECT_LT(Distance(PlayerCar::ActiveInstance()->GetObject().Position(),
                           OnScenePOI::Find(point)->SpawnPoint()->Position()),
                  2);
        // Standing at the right place is not enough; the job must also have been taken, with its
        // first step active.
        EXPECT_TRUE(ContentManager::ProgressionLogic()->GetMission(mission->MissionId)->IsStepActive(0));
    }
    EXPECT_TRUE(TestYard::Part("ENG_Hill").IsUnlocked());
}

TEST(Commands, TheStoryGoesOnToItsEndFromTheMissionJumpedTo) {
    for (const int index : {2, 9, 15}) {
        SCOPED_TRACE(index);
        TestGame game("AmberValley");
        Console::Run(Format("Mission {}", index));
        game.Seconds(2);
        Console::Run("scene Menu");
        game.Frames(2);
        // The limit ends the loop if the story keeps offering jobs without getting anywhere; the
        // check after it then fails and prints what was on offer.
        for (int taken = 0; taken < 150; ++taken) {
            // The offers below are views into this text, so it has to live as long as they do.
            const std::string listed = StoryWalker::OffersWithoutLore();
            std::vector<std::string_view> offers = Split(listed, ", ");
            std::erase_if(offers, [](std::string_view it) { return it == "none" || Contains(it, "SIDE_"); });
            // Offers ending in "/0" go to the back and are taken only when no others are left. The
            // stable form keeps the listed order within both groups.
            std::ranges::stable_partition(offers, [](std::string_view it) { return !it.ends_with("/0"); });
            if (offers.empty())
                break;
            // Nobody drives here, so the encounter is reported by hand before a job is taken.
            ContentManager::ProgressionLogic()->ReportMissionHandicap(MissionHandicapType::BossEncountered);
            // The part before the colon is the name to take, copied into a string of its own.
            StoryWalker::TakeWithoutSaving(std::string(offers[0].substr(0, offers[0].find(':'))));
        }
        EXPECT_TRUE(ContentManager::ProgressionLogic()->GetMission("MISSION_04-021")->IsProgressionComplete())
            << StoryWalker::Offers();
    }
}

TEST(Showcase, CountsDownInWholeSecondsAndShowsItselfAroundEachMinute) {
    TestYard yard;
    // Looked up anew at every call because the popup doesn't exist until a timer is first set, as
    // the next line checks.
    const auto shown = [] { return World::FindFirst<UITimerPopup>()->GetObject().FindInChildren<Text>(); };
    EXPECT_FALSE(World::FindFirst<UITimerPopup>());
    ExpectAnswers(yard, {{"SetTimer 81.7", "Timer set to 81 seconds."}});
    yard.Seconds(10.5f);
    // The fraction is dropped when the timer is set: 81 - 10.5 leaves 70.5 and shows 1:10, whereas
    // 81.7 would have left 71.2 and shown 1:11.
    EXPECT_EQ(shown()->text, "1:10");
    EXPECT_EQ(shown()->color.a, 0);
    yard.Seconds(6);
    // 64.5 seconds are left, close enough to the full minute for the text to be visible; at 70.5
    // it was still transparent.
    EXPECT_EQ(shown()->color.a, 1);

    yard.Restart();
    yard.Reload();
    // The countdown had fallen to 64.5, so more than 80 means that a restart begins it again at
    // its full length.
    EXPECT_GT(DemoAndDebug::TimeLeft(), 80);
    ExpectAnswers(yard, {{"SetTimer 0", "Timer turned off."}, {"ShowTimer", "LastSetTimeLimit equals 0."}});
    // Only 0 turns the timer off. Half a second must not be cut down to that but run out and
    // freeze the game.
    Console::Run("SetTimer 0.5");
    yard.Seconds(0.6f);
    EXPECT_EQ(yard.log.Take("DEMO TIMED OUT!"), 1);
    EXPECT_TRUE(Core::TimeFreeze::IsFrozen());
}

TEST(DeveloperSwitches, TheCyclerBeginsWithTheTitle) {
    // The text is appended to the yard's own list of objects, which is why it begins with a comma.
    TestYard yard(R"(, {"components": {"DebugConsoleTester": {"TimeToSwitch": 2}}})");
    yard.Seconds(1);
    EXPECT_EQ(yard.log.Take("Scene Menu loaded in"), 0);
    yard.Seconds(1.2f);
    EXPECT_EQ(yard.log.Take("Scene Menu loaded in"), 1);
}

TEST(DeveloperSwitches, AKeyOpensTheOfferOnlyWhereItIsSwitchedOn) {
    TestGame game("AmberValley");
    game.Seconds(2);
    const Ref<InputDevice> keyboard = Input::AddDevice({DeviceKind::Keyboard});
    // Off comes first, because a menu opened by the key would leave its input enabled and spoil
    // that check.
    for (const bool isOn : {false, true}) {
        World::FindObject("OfferKey", Search::IncludeInactive)->SetActive(isOn);
        // Press and release, so that the second round starts with the key up and is a new press.
        for (const float value : {1.0f, 0.0f})
            Input::Queue({keyboard, &ControlLayout::Get("<Keyboard>/j")}, {value, 0});
        game.Seconds(1);
        EXPECT_EQ(InputController::MenuInput().Enabled(), isOn);
    }
}

TEST(DeveloperSwitches, EditTheStoredLoadoutAndScaleThePicture) {
    TestYard yard(R"(, {"components": {"GarageCheats": {"m_MoneyValue": 500}}})");
    // Gives the clearing below something to remove, or the empty list would prove nothing. The
    // money is added before the clearing and has to survive it.
    yard.setup->UnlockCarPart("ENG_Hill", false);
    World::FindFirst<GarageCheats>()->AddMoneyCheat();
    World::FindFirst<GarageCheats>()->ClearAllBoughtItems();
    EXPECT_EQ(PlayerDataLoader::LoadData()->Currency_Coins, 500);
    EXPECT_TRUE(PlayerDataLoader::LoadData()->UnlockedCarParts.empty());

    const int native = Screen::CurrentMode().width;
    // Percent and the width expected from it: 10 is raised to the lower limit of a quarter, and 0
    // means the native width.
    for (const auto [percent, width] : {std::pair(50, native / 2), {10, native / 4}, {0, native}}) {
        AbTestSwitches::OnAdbValue("debug.dunmoray.renderscale", percent);
        EXPECT_EQ(Screen::Width(), width);
    }
}

} // namespace
} // namespace test
