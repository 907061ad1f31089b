/*
 * Records sessions in a whole running game, plays them back and checks that they come out as
 * recorded. The fixture works through console commands: a recording writes one fragment file per
 * scene visit, playback feeds the recorded input to the game through an injected device, and the
 * log, the truck and the fragment files show the result. Further tests cover damaged files,
 * sessions unpacked from shipped data and the idle title. A recording has to end before its files
 * are read, and playback needs frames to run.
 */
#include "engine/console/Console.h"
#include "engine/platform/Prefs.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackageTracker.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/input/InputHold.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/replay/AutoplayAdbTrigger.h"
#include "game/session/replay/AutoplayFragments.h"
#include "game/session/replay/AutoplayPaths.h"
#include "game/session/replay/SessionRecorder.h"
#include "game/session/replay/format/FragmentReader.h"
#include "game/session/replay/format/FragmentWriter.h"
#include "game/session/replay/input/ReplayInputInjector.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/vehicle/input/VehicleInputActions.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

#include <random>

namespace test {
namespace {

using namespace game::Autoplay;
using testing::ElementsAre;

// The override is static and would otherwise reach the next test's game, so the destructor clears
// it.
struct Replay : testing::Test, TestGame {
    Replay() : TestGame("Menu") {}
    ~Replay() override { AutoplayPaths::ShippedDataOverride.reset(); }

    // Two seconds of driving off, for each of so many visits to the first valley.
    void Record(const std::string& name, int visits = 1) {
        Console::Run("AP.Record " + name);
        for (int visit = 0; visit < visits; ++visit) {
            // The recording brings up the scene for the first visit itself. Each restart then
            // closes a fragment with OpenScene and begins the next, so two visits leave 001 and
            // 002.
            if (visit > 0)
                QuorinSceneManager::RestartScene();
            Seconds(1);
            Console::Run("press pad Throttle 2");
            Seconds(2.1f);
        }
        Console::Run("AP.Stop");
    }
    bool PlaysToItsEnd() {
        return RunUntil([] { return !SessionPlayer::IsPlaying(); }, 20);
    }
    static std::vector<std::string> FragmentsOf(const std::string& session) {
        std::vector<std::string> names;
        for (const Path& file : AutoplayFragments::InPlayOrder(AutoplayPaths::SessionDir(session)))
            names.push_back(file.filename());
        return names;
    }
    static std::vector<ReplayFrame> FramesOf(const std::string& session, size_t index = 0) {
        return FramesIn(AutoplayPaths::SessionDir(session) / FragmentsOf(session).at(index));
    }
    static std::vector<ReplayFrame> FramesIn(const Path& file) {
        FragmentReader reader(file);
        std::vector<ReplayFrame> frames;
        while (const auto frame = reader.TryReadFrame())
            frames.push_back(*frame);
        return frames;
    }
    // Starts anew without a save, with what was recorded as the shipped data.
    void Ship(const std::string& manifest) {
        // The folder that held the recording becomes the shipped data, and the game gets a new
        // data folder below it. The restart comes last, so that it begins with both settings.
        WriteFile(AutoplayPaths::SessionsRoot() / "manifest.txt", manifest);
        AutoplayPaths::ShippedDataOverride = data.path;
        options.dataFolder = data.path / "other";
        Restart();
    }
    static Vec3 Truck() { return PlayerCar::ActiveInstance()->GetObject().Position(); }
};

TEST_F(Replay, FragmentNamesTellNumberAndScene) {
    EXPECT_EQ(AutoplayFragments::FileName(4, "ColdWater", "A/b"), "004_ColdWater_A_b.sav");
    EXPECT_EQ(AutoplayFragments::GetNumber("x_y/012_Quarry.sav"), 12);
    EXPECT_EQ(AutoplayFragments::GetNumber("abc_Quarry.sav"), 2147483647);
    EXPECT_EQ(AutoplayFragments::ResolveSceneName("004_ColdWater_MISSION_02-001.sav"), "ColdWater");
    // The scene's own underscore stays. In the name above only the part from MISSION on is
    // dropped, so cutting at the first underscore after the number would be wrong here and give
    // Old.
    EXPECT_EQ(AutoplayFragments::ResolveSceneName("004_Old_Mill.sav"), "Old_Mill");
    EXPECT_EQ(AutoplayFragments::ResolveSceneName("Quarry.sav"), "Quarry");
}

TEST_F(Replay, DrivesWhereTheRecordingDroveAndHearsNobodyElseUntilItEnds) {
    Record("run", 2);
    const Vec3 end = Truck();
    EXPECT_THAT(FragmentsOf("run"), ElementsAre("001_AmberValley.sav", "002_AmberValley.sav"));
    EXPECT_EQ(FramesOf("run").back().Events.back().EndReason, SceneEndReason::OpenScene);
    Console::Run("AP.Record run");
    EXPECT_EQ(log.Take("already exists"), 1);

    // Differs from the 0.02 s of the recording, so that the playback has to change the step and
    // put it back at the end.
    Clock::SetStepLength(0.01f);
    Console::Run("AP.Play run");
    Seconds(2);
    EXPECT_EQ(Clock::StepLength(), 0.02f);
    // Two seconds in, the recorded throttle is still down, as it was pressed from 1 s to 3 s.
    // Neither the horn nor the journal may get through beside it.
    Console::Run("press keyboard Horn");
    Console::Run("click JournalIcon");
    Frames(3);
    EXPECT_FALSE(Core::TimeFreeze::IsFrozen());
    EXPECT_FALSE(PlayerCar::ActiveInstance()->HornActive);
    EXPECT_EQ(InputController::VehicleInput()->VehicleControls.Throttle.Value(), 1);
    ASSERT_TRUE(PlaysToItsEnd());
    EXPECT_LT(Distance(Truck(), end), 0.4f);
    EXPECT_EQ(log.Take("Playback finished (reason=Quit, cascade=True, hasNext=False)"), 1);
    EXPECT_EQ(log.Take("avg 60.0 FPS\nmin n/a FPS"), 1);
    EXPECT_EQ(Clock::StepLength(), 0.01f);

    // The start of -3 is brought up to the first fragment, and 0 turns off going on to the next.
    // The run therefore ends with OpenScene although another fragment follows.
    Console::Run("AP.PlayFrom run -3 0");
    ASSERT_TRUE(PlaysToItsEnd());
    EXPECT_EQ(log.Take("Playback finished (reason=OpenScene, cascade=False, hasNext=True)"), 1);
    EXPECT_EQ(log.Take("min n/a FPS"), 1);
}

// If the game has changed under it, content/drives/shipped-run.txt makes the run anew.
TEST_F(Replay, TheShippedRunDeliversWithTruckAndLoadWithinACentimetreOfTheRecording) {
    // One frame for each physics step, so that every pass of the loop below can be compared with a
    // recorded step.
    options.headlessFrameLength = Clock::StepLength();
    Restart();
    ASSERT_TRUE(RunUntil(AutoplayBundle::IsReady));
    ASSERT_EQ(AutoplayBundle::Sessions().size(), 1u);
    EXPECT_EQ(AutoplayBundle::Sessions()[0].files, AutoplayBundle::ScanShippedData().at(0).files);
    std::vector<ReplayFrame> steps =
        FramesIn(AutoplayPaths::ShippedDataSessionDir("eggs") / AutoplayBundle::Sessions()[0].files.at(0));
    std::erase_if(steps, [](const ReplayFrame& it) { return it.Kind != FrameKind::Physics; });

    // Truck and load must match in the same recorded step. A package may match any recorded one,
    // so their order doesn't matter, and without packages only the truck counts.
    const auto isAsRecorded = [](const ReplayFrame& step) {
        const auto isInPlace = [&](const Ref<PackageIdentifier>& package) {
            return std::ranges::any_of(step.Packages, [&](const PackageFrameState& it) {
                return Distance(it.Position, package->GetObject().Position()) < 0.01f;
            });
        };
        return Distance(step.CarPosition, Truck()) < 0.01f &&
               std::ranges::all_of(PackageTracker::ActivePackages(), isInPlace);
    };
    Console::Run("AP.Play eggs");
    ASSERT_TRUE(RunUntil([] { return bool(PlayerCar::ActiveInstance()); }));
    Frames(3);
    int loadedSteps = 0;
    for (auto step = steps.begin(); SessionPlayer::IsPlaying(); Frames()) {
        ASSERT_LT(Clock::RealTime(), 200);
        if (Core::TimeFreeze::IsFrozen() || !InputController::IsDrivingInputActive())
            continue;
        // The search goes on from the last match, so recorded steps may be skipped or matched
        // twice, but it never goes back. Once the drive leaves the recorded path, the search runs
        // to the end and the assertion fails.
        step = std::find_if(step, steps.end(), isAsRecorded);
        ASSERT_TRUE(step != steps.end()) << "after " << Clock::RealTime() << " s, at z " << Truck().z;
        loadedSteps += step->Packages.size() == 2;
    }
    // Guards against a run that matches but hardly ever has its two packages aboard.
    EXPECT_GT(loadedSteps, 1000);
    EXPECT_EQ(PlayerCar::ActiveInstance()->Setup()->MoneyValue(), 120);
}

TEST_F(Replay, AMissionsTimeAndMileageAreTheSameAtEveryFrameRate) {
    // Returns the log by value, so the first result outlasts the second restart. It uses EXPECT
    // because ASSERT needs a function that returns void.
    const auto playAt = [&](double frameRate) {
        options.headlessFrameLength = 1 / frameRate;
        Restart();
        Console::Run("AP.Play eggs");
        EXPECT_TRUE(RunUntil([] { return !SessionPlayer::IsPlaying(); }, 200));
        return ContentManager::ProgressionLogic()->GetMission("MISSION_01-001")->Log();
    };
    const auto slow = playAt(30), fast = playAt(75);
    EXPECT_GT(slow.Mileage(), 100);
    EXPECT_NEAR(fast.Mileage() / slow.Mileage(), 1, 0.02);
    EXPECT_NEAR(fast.ElapsedMissionTime() / slow.ElapsedMissionTime(), 1, 0.02);
}

TEST_F(Replay, ARunBeginsAsANewGameAndStaysInItsOwnSlot) {
    Prefs::SetString("SavedSpot", "Somewhere");
    Record("run");
    EXPECT_FALSE(Prefs::Has("SavedSpot"));

    // The playback is started from the other slot. It must switch to FirstPass, and its new game
    // must not wipe the checkpoint set here.
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    Prefs::SetString("X_CHECKPOINT_KEY", "ColdWater#Old_dam");
    Console::Run("AP.Play run");
    ASSERT_TRUE(PlaysToItsEnd());
    EXPECT_EQ(SaveSlot::Active(), SaveSlotType::FirstPass);
    EXPECT_EQ(Prefs::GetString("X_CHECKPOINT_KEY"), "ColdWater#Old_dam");
}

TEST_F(Replay, TheDeviceStandsForAWholeFrameAndLeavesNoTrace) {
    InputHold hands; // the title's first window would have them
    hands.Take(InputType::Menu);
    auto& menu = InputController::MenuInput();
    const size_t bindings = menu.SelectSouth.Bindings().size();
    ReplayInputInjector::Begin();
    ReplayInputInjector::Reattach();
    // Down outweighs sideways, 0.7 against 0.5, so SelectSouth is pressed and SelectEast is not.
    ReplayInputInjector::Apply({.Map = InputMapId::Menu, .MenuNav = {0.5f, -0.7f}}, 0);
    Frames();
    EXPECT_TRUE(menu.SelectSouth.IsPressed());
    EXPECT_FALSE(menu.SelectEast.IsPressed());
    ReplayInputInjector::Apply({}, 0);
    Frames();
    EXPECT_FALSE(menu.SelectSouth.IsPressed());
    ReplayInputInjector::End();
    EXPECT_EQ(menu.SelectSouth.Bindings().size(), bindings);
    EXPECT_FALSE(InputController::PopupInput().Enabled());
    Seconds(0.5f);
    Console::Run("press pad MenuInput/SelectSouth");
    Frames();
    EXPECT_TRUE(menu.SelectSouth.IsPressed());
}

TEST_F(Replay, RecordsShortPressesAndFloodsOfEventsWithoutAllocatingInBetween) {
    Console::Run("AP.Record run");
    Seconds(3);
    // Takes the best of five parts: one part of ten frames without an allocation is enough to show
    // that recording itself needs none.
    size_t least = 100; // a bird may sing in between
    for (int part = 0; part < 5; ++part) {
        const AllocationCount allocations;
        Frames(10);
        least = std::min(least, allocations.Get());
    }
    EXPECT_EQ(least, 0u);
    // Shorter than a frame, yet it must appear in exactly one input frame, as bit 1.
    Console::Run("press pad Horn 0.001");
    Frames(2);
    Console::Run("TestLoad 1 PKG_Eggs");
    const Ref<PackageIdentifier> package = PackageTracker::ActivePackages().at(0);
    // All 300 changes fall between two frames. The event count is stored in one byte, so a frame
    // holds 255 at most, and SceneEnded must still find its place in the last frame.
    for (int round = 0; round < 150; ++round) {
        PackageTracker::Unregister(package);
        PackageTracker::Register(package);
    }
    QuorinSceneManager::OpenMainMenu();
    Console::Run("AP.Stop");

    const std::vector<ReplayFrame> frames = FramesOf("run");
    EXPECT_EQ(std::ranges::count_if(frames, [](const ReplayFrame& it) { return it.Input.Bit(1); }), 1);
    EXPECT_EQ(frames.end()[-2].Events.size(), 255u);
    EXPECT_EQ(frames.back().Events.back().Type, FragmentEventType::SceneEnded);
}

TEST_F(Replay, OneFragmentCanBeRecordedAgainAndARestartGoesOnRecording) {
    Record("run", 2);
    const size_t second = FramesOf("run", 1).size();
    Console::Run("AP.Record run 3");
    EXPECT_EQ(log.Take("Fragment #3 not found in session 'run'."), 1);
    // Records a single fragment again, so leaving the scene ends the recording, and the second
    // fragment keeps its frames.
    Console::Run("AP.Record run 1");
    Seconds(0.5f);
    QuorinSceneManager::OpenMainMenu();
    Frames(2);
    EXPECT_FALSE(SessionRecorder::IsRecording());
    EXPECT_LT(FramesOf("run").size(), 100u);
    EXPECT_EQ(FramesOf("run").back().Events.back().EndReason, SceneEndReason::ToMenu);
    EXPECT_EQ(FramesOf("run", 1).size(), second);

    Console::Run("AP.Record long");
    Restart();
    EXPECT_TRUE(SessionRecorder::IsRecording());
    Console::Run("AP.Stop");
    Restart();
    EXPECT_FALSE(SessionRecorder::IsRecording());
}

TEST_F(Replay, ADamagedRecordingEndsAndGivesTheControlsBack) {
    Record("run");
    const Path file = AutoplayPaths::SessionDir("run") / "001_AmberValley.sav";
    const std::string whole = *ReadFile(file);
    std::mt19937 random(1);
    for (int round = 0; round < 6; ++round) {
        // Round 0 keeps 20 bytes, too few to open the fragment. Later rounds cut in the second
        // half, and from round 2 on they also overwrite up to round - 1 bytes in the back half of
        // what is left, so up to four in round 5.
        std::string bytes = whole.substr(0, round == 0 ? 20 : whole.size() / 2 + random() % 4000);
        for (int flip = 1; flip < round; ++flip)
            bytes[bytes.size() / 2 + random() % (bytes.size() / 2)] = char(random());
        WriteFile(file, bytes);
        Console::Run("AP.Play run");
        ASSERT_TRUE(PlaysToItsEnd()) << round;
        EXPECT_EQ(log.Take(round == 0 ? "Failed to open fragment" : "ended without SceneEnded"), 1) << round;
        EXPECT_FALSE(ReplayInputInjector::IsActive());
    }
}

TEST_F(Replay, AStrayPressOfPauseDoesNotKeepTheControlsForGood) {
    Record("run");
    const Path file = AutoplayPaths::SessionDir("run") / "001_AmberValley.sav";
    std::vector<ReplayFrame> frames = FramesIn(file);
    // Replaces the buttons of the first input frame after 2 s with bit 6 alone, which pauses the
    // game.
    std::ranges::find_if(frames, [](const ReplayFrame& it) {
        return it.Kind == FrameKind::Input && it.Time > 2;
    })->Input.Buttons = 1 << 6;
    // The arguments are evaluated first, so the old header is read before the writer opens the
    // same file. The frames are in memory already.
    FragmentWriter writer(file, FragmentHeader(FragmentReader(file).Header()));
    for (const ReplayFrame& frame : frames)
        writer.WriteFrame(frame);
    writer.Close();

    Console::Run("AP.Play run");
    ASSERT_TRUE(PlaysToItsEnd());
    // The recorded drive has nothing that would leave the pause menu, so the playback has to
    // notice the standstill and let go by itself.
    EXPECT_EQ(log.Take("the game stands still"), 1);
    EXPECT_FALSE(ReplayInputInjector::IsActive());

    // Through the statistics and out of the pause menu.
    for (const char* action : {"PopupInput/Accept", "MenuInput/BackToGame"}) {
        Seconds(1);
        Console::Run(Format("press pad {}", action));
    }
    EXPECT_TRUE(RunUntil([] { return !Core::TimeFreeze::IsFrozen() && InputController::IsDrivingInputActive(); }, 3));
}

TEST_F(Replay, AShippedSessionIsUnpackedAfreshAndNeverOutsideItsFolder) {
    Record("s");
    // The lines try a Windows line end, a path without a session, a session without a file, two
    // paths that lead outside, and a file that does not exist.
    Ship("s/001_AmberValley.sav\r\n/a.sav\nu/\n../Autoplay/s/001_AmberValley.sav\nt/../s/001_AmberValley.sav\nv/"
         "gone.sav");
    const Path stale = AutoplayPaths::ExtractedSessionDir("s") / "002_ColdWater.sav";
    WriteFile(stale, "");
    for (const char* refused : {"t", "v"}) {
        Console::Run(Format("AP.Play {}", refused));
        ASSERT_TRUE(PlaysToItsEnd());
        EXPECT_EQ(log.TakeErrors().size(), 2u);
    }
    AutoplayBundle::Prepare("..", [](const std::optional<Path>& folder) { EXPECT_FALSE(folder); });
    Frames(2);
    EXPECT_EQ(log.Take("leads out of its folder"), 1);
    // None of the refused attempts may have emptied the unpacked folder of another session.
    EXPECT_TRUE(std::filesystem::exists(stale));
    Console::Run("AP.Play u");
    EXPECT_EQ(log.Take("not bundled in ShippedData either"), 1);

    // No frame runs between the two commands, so the stop must also call off the scene change that
    // was still to come.
    Console::Run("AP.Play s");
    Console::Run("AP.Stop");
    Frames(3);
    EXPECT_EQ(QuorinSceneManager::CurrentScene(), "Menu");
    AutoplayAdbTrigger::OnAdbValue("debug.dunmoray.autoplay", 5);
    Frames(3);
    EXPECT_EQ(QuorinSceneManager::CurrentScene(), "AmberValley");
    EXPECT_FALSE(std::filesystem::exists(stale));
    AutoplayAdbTrigger::OnAdbValue("debug.dunmoray.autoplay", 0);
    EXPECT_FALSE(SessionPlayer::IsPlaying());
}

TEST_F(Replay, TheIdleTitlePlaysTheDefaultSessionUnlessSomebodyIsThereOrHasASave) {
    Record("default");
    Ship("default/001_AmberValley.sav");
    // Four seconds are below the limit of five. The 6 s after the press would be enough for a new
    // wait, so the press calls the playback off for this visit and doesn't just restart the count.
    Seconds(4);
    Console::Run("press keyboard MenuInput/SelectSouth");
    EXPECT_FALSE(RunUntil(SessionPlayer::IsPlaying, 6));

    Prefs::SetString("X_CHECKPOINT_KEY", "AmberValley#Ford");
    QuorinSceneManager::OpenMainMenu();
    EXPECT_FALSE(RunUntil(SessionPlayer::IsPlaying, 6));

    Prefs::Delete("X_CHECKPOINT_KEY");
    QuorinSceneManager::OpenMainMenu();
    EXPECT_FALSE(RunUntil(SessionPlayer::IsPlaying, 4.9f));
    EXPECT_TRUE(RunUntil(SessionPlayer::IsPlaying, 0.2f));
    EXPECT_EQ(log.Take("No menu input for 5s"), 1);
}

} // namespace
} // namespace test
