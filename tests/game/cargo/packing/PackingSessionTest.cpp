/*
 * Plays the packing screen as a player does, in a whole game scene, and checks what the load, the
 * dropped cargo and the saved game look like afterwards. Offer registers kinds for a job and opens
 * the session; Take, Step and Press work the screen; Accept or Cancel closes it and waits until
 * the truck can be driven again. The session's closing events feed the counters accepted and
 * cancelled. Cargo may be judged only after those waits, because the screen freezes time while it
 * is open.
 */
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/cargo/packing/screen/PackingCardList.h"
#include "game/cargo/packing/screen/UIPackagedItem.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/game/cargo/CargoChecks.h"

namespace test {
namespace {

struct Packing : testing::Test, TestGame {
    Packing() : TestGame("AmberValley") {
        VirtualPlayer::Device(DeviceKind::Gamepad);
        AwaitDriving();
    }

    // Waits until the driving input is on and time runs. The two frames before it let a change
    // that has just been asked for begin, so that the state before it is not taken for the new
    // one.
    void AwaitDriving() {
        ReadAllBubbles();
        Frames(2);
        ASSERT_TRUE(RunUntil([] { return InputController::IsDrivingInputActive() && !Core::TimeFreeze::IsFrozen(); }));
        Frames(2);
    }
    // These look their object up at each call, so they stay good after a restart has replaced the
    // scene.
    static PackingViewManager& Session() { return *PackingViewManager::ActiveInstance(); }
    static UIPackingPanelView& Screen() { return *UIManager::GetMenuView<UIPackingPanelView>(UIViewType::PackingView); }
    static UIPackagedItem& Card(size_t index) { return *Screen().List()->Cards().at(index); }

    // Subscribes anew for each session. The counters still rise by one per session, so
    // subscriptions do not carry over from one to the next.
    void Offer(const Names& kinds, bool packsByItself = false) {
        Session().RegisterPackagesToPackingView(kinds, "JOB", true);
        Session().MissionCargoSessionId = "JOB";
        Session().OnPackingClosing.Subscribe([this] { ++accepted; });
        Session().OnPackingCancelled.Subscribe([this] { ++cancelled; });
        Session().ShowPackingView(packsByItself);
        AwaitScreen();
    }
    void AwaitScreen() {
        // A running session is not certain: an empty offer cancels at once, and a load that packs
        // itself may be accepted without the screen.
        ASSERT_TRUE(RunUntil([] { return Screen().IsPanelActive() || !Session().IsSessionRunning(); }));
        Seconds(0.5f);
    }
    void Press(std::string_view action) {
        VirtualPlayer::Press(action);
        // Actions that open or close a popup or the screen get a longer pause than those within
        // the screen.
        Seconds(action.starts_with("Popup") || action == "Abort" || action == "LeaveView" ? 0.7f : 0.25f);
    }
    // Aborting raises a question first, and the second press answers it. Accept needs no such
    // answer as long as everything is settled.
    void Cancel() {
        Press("Abort");
        Press("PopupInput/ChooseNorth");
        AwaitDriving();
    }
    void Accept() {
        Press("LeaveView");
        AwaitDriving();
    }
    // Takes the card's package; the screen finds it a place.
    void Take(size_t card) {
        // Moves one card at a time, as the buttons do, so the card must be an index in the list.
        while (Screen().List()->CurrentIndex() != int(card))
            Screen().List()->CurrentIndex() < int(card) ? Screen().OnClickNextItem() : Screen().OnClickPreviousItem();
        Screen().OnClickSelectItem();
    }
    // Returns the cell the package has really reached, which may differ from the one asked for
    // when a wall or another package is in the way.
    Vec3i Step(float right, float forward) {
        Seconds(0.22f);
        Screen().MoveSelectedPackage({right, forward});
        return Screen().CurrentCell();
    }

    int accepted = 0, cancelled = 0;
};

TEST_F(Packing, FillsItsPictureInATallWindowTheFirstTime) {
    engine::Screen::SetSize(1280, 1000);
    Frames();
    Offer({"PKG_Eggs"});
    EXPECT_EQ(Session().PackingCamera->viewport, Vec4(0, 0, 1, 1));
    Cancel();
}

TEST_F(Packing, ThePackerKeepsOldPlacesBacktracksAndGivesUpOnWhatCannotFit) {
    Offer({"PKG_Eggs", "", "PKG_Coal"}, true);
    // The empty kind at index 1 is logged and skipped, and the other two are packed all the same.
    EXPECT_EQ(log.Take("Unable to find package [order: 1]"), 1);
    const Vec3i eggs = GeneralCargoController::GetPackagesOnTruck()[0]->BaseLocation;
    Offer({"PKG_Crate", "PKG_Crate"}, true);
    EXPECT_EQ(GeneralCargoController::GetPackagesOnTruck()[0]->BaseLocation, eggs);
    EXPECT_EQ(accepted, 2);
    Frames();
    EXPECT_TRUE(CargoLies(4, 0));

    GeneralCargoController::TryUnpackSelectedPackages("JOB");
    // A plank is three cells long and a crate two high, so the load needs 2 x 3 + 3 x 2 = 12
    // cells, the whole bed. Only the right arrangement works, and the packer has to take back its
    // first choices.
    Offer({"PKG_Plank", "PKG_Plank", "PKG_Crate", "PKG_Crate", "PKG_Crate"}, true); // first fit lays the planks wrong
    EXPECT_EQ(accepted, 3);

    const std::string full = GeneralCargoController::SnapshotCargoToJson();
    // With no cell free the packer gives up after a limited number of steps and leaves the matter
    // to the player on the screen. The coal is card 5, after the five packages aboard.
    Offer({"PKG_Coal"}, true);
    EXPECT_EQ(log.Take("Autopacking steps exceeded."), 1);
    ASSERT_TRUE(Screen().IsPanelActive());
    // Asking for a second session while one is running only logs and leaves the open one as it is.
    Session().ShowPackingView(true);
    EXPECT_EQ(log.Take("already running"), 1);
    EXPECT_EQ(Screen().List()->CurrentIndex(), 5);
    Press("Submit");
    EXPECT_EQ(log.Take("No place found"), 1);
    EXPECT_FALSE(Screen().IsHolding());
    Cancel();
    EXPECT_EQ(GeneralCargoController::SnapshotCargoToJson(), full);
    EXPECT_EQ(std::pair(accepted, cancelled), std::pair(3, 1));
    EXPECT_TRUE(CargoLies(5, 0));
}

TEST_F(Packing, NothingToPackIsACancelAtOnce) {
    // The bed is empty too. With a package aboard, an empty offer opens the screen.
    Offer({});
    EXPECT_EQ(cancelled, 1);
    EXPECT_FALSE(Session().IsMissionCargoSession());
    EXPECT_FALSE(Core::TimeFreeze::IsFrozen());
}

TEST_F(Packing, AHeldPackageClimbsStepsAsideTurnsAndFalls) {
    Offer({"PKG_Coal", "PKG_Crate", "PKG_Eggs", "PKG_Plank"});
    // The first click takes a package and the second sets it down. The coal ends up at {0, 0, 2}
    // and the crate at {1, 0, 2}, reaching up to {1, 1, 2}.
    for (const size_t card : {0, 1}) { // side by side behind the cab
        Take(card);
        Screen().OnClickSelectItem();
    }
    Take(2);
    EXPECT_EQ(Screen().CurrentCell(), Vec3i(0, 0, 1));
    // Left of x = 0 is the wall, so the eggs stay. Forward they meet the coal and climb on top of
    // it, to level 1.
    EXPECT_EQ(Step(-1, 0), Vec3i(0, 0, 1));
    EXPECT_EQ(Step(0, 1), Vec3i(0, 1, 2));
    EXPECT_EQ(Step(1, 0), Vec3i(1, 0, 1)); // the crate fills that row
    EXPECT_EQ(Step(0, 1), Vec3i(0, 1, 2));
    const Vec3i upright = Screen().CurrentRotation();
    // Tipping is refused because eggs must stay upright, while a turn about the vertical goes
    // through in steps of 90.
    Screen().OnClickRotateSelectedPackage({0, 1});
    EXPECT_EQ(Screen().CurrentRotation(), upright);
    Screen().OnClickRotateSelectedPackage({1, 0});
    EXPECT_EQ(Screen().CurrentRotation().y, (upright.y + 90) % 360);
    Screen().OnClickSelectItem();

    // Taking the coal and going back removes it from the bed, so the eggs that stood on it come
    // down from level 1 to the floor.
    Take(0);
    Screen().OnClickBack();
    Take(2);
    EXPECT_EQ(Screen().CurrentCell(), Vec3i(0, 0, 2));
    Screen().OnClickSelectItem();

    Take(3); // it fits only lengthwise, on the eggs
    EXPECT_EQ(Screen().CurrentCell(), Vec3i(0, 1, 0));
    // A quarter turn would lay the plank across a bed only two cells wide, so the turn goes on to
    // 180. The plank then runs the other way, and its cell moves from z = 0 to z = 2 while it
    // covers the same three.
    Screen().OnClickRotateSelectedPackage({1, 0});
    EXPECT_EQ(Screen().CurrentRotation(), Vec3i(0, 180, 0));
    EXPECT_EQ(Screen().CurrentCell(), Vec3i(0, 1, 2));
}

TEST_F(Packing, ALoadIsAcceptedOnlyWhenAllIsSettledAndWhatIsLeftLiesAtTheDropZone) {
    TestLoad::Pack("PKG_Eggs", 1);
    OnBed()[0]->ApplyDamage(40);
    const Ref<Object> zone = Object::Create("Zone");
    zone->SetPosition({20, 0.6f, 40});
    Session().DroppedCargoZone = zone;
    Offer({"PKG_Crate"});
    // Tells whether leaving was turned down with an explanation. The popup has to be looked for
    // before the second press closes it.
    const auto isRefused = [&] {
        Press("LeaveView");
        const bool isExplained = PopupManager::IsShowing();
        Press("PopupInput/Accept");
        return isExplained && Screen().IsPanelActive();
    };
    // Refused first because the crate has no place yet. Then both packages are dropped, the crate
    // and after it the eggs.
    EXPECT_TRUE(isRefused());
    Press("DropPackage");
    Screen().OnClickPreviousItem();
    Press("DropPackage");
    EXPECT_TRUE(isRefused()); // a job with nothing aboard
    Take(1);
    // Leaving with a package in hand does nothing. It must be set down first, and then the same
    // press is accepted.
    Press("LeaveView");
    EXPECT_TRUE(Screen().IsHolding());
    Press("Submit");
    Accept();

    EXPECT_EQ(std::pair(accepted, cancelled), std::pair(1, 0));
    ASSERT_TRUE(CargoLies(1, 1));
    EXPECT_LT(Distance(DroppedPackagesController::GetCargo()[0]->GetObject().Position(), zone->Position()), 0.01f);
    // The eggs had 100 - 40 = 60 points, which they keep on their way to the drop zone.
    EXPECT_EQ(DroppedPackagesController::GetCargo()[0]->CurrentHealth(), 60);
    // The truck must be free to move again, and the zone is forgotten so that it does not serve
    // the next session.
    EXPECT_EQ(TruckBody().Constraints(), Freeze::None);
    EXPECT_FALSE(Session().DroppedCargoZone);
}

TEST_F(Packing, TheShakeTestTopplesWhatOverhangsAndChangesNothing) {
    Offer({"PKG_Coal", "PKG_Plank"});
    Take(0);
    Screen().OnClickSelectItem();
    Take(1);
    // The plank lies over three cells at level 1 with the coal under one end only, so it must tip
    // when shaken.
    ASSERT_EQ(Step(-1, 0), Vec3i(0, 1, 0));
    const Vec3 truck = TruckBody().Position();
    Press("TogglePhysics");
    Seconds(1.5f);
    // The shaking is done on copies: the first body is the one that tilts, by 5 to 15 degrees, and
    // the third is the plank. They do not count as cargo, and the real truck keeps its exact
    // position.
    const auto copies = World::FindObject("PackingPhysicsSimulation")->FindAllInChildren<RigidBody>();
    ASSERT_EQ(copies.size(), 3u);
    EXPECT_THAT(Angle(copies[0]->GetObject().Up(), k_Up), testing::AllOf(testing::Gt(5), testing::Lt(15)));
    EXPECT_GT(std::abs(copies[2]->GetObject().Forward().y), 0.2f);
    EXPECT_EQ(Autoplay::PackageTracker::ActiveCount(), 0);
    EXPECT_EQ(TruckBody().Position(), truck);

    // Submit ends the shaking and gives back the package in hand at the cell where it was.
    Press("Submit");
    EXPECT_FALSE(World::FindObject("PackingPhysicsSimulation"));
    EXPECT_TRUE(Screen().IsPlacing());
    EXPECT_EQ(Screen().CurrentCell(), Vec3i(0, 1, 0));
    Screen().OnClickSelectItem();
    Press("TogglePhysics");
    // Leaving is ignored while the shake test runs, but cancelling works from there.
    Press("LeaveView");
    EXPECT_TRUE(Screen().IsPreviewing());
    Cancel();
    EXPECT_TRUE(CargoLies(0, 0));
}

TEST_F(Packing, ASpiltLoadIsTakenBackInOneGoOrStaysWhereItLay) {
    TestLoad::Pack("PKG_Coal", 2);
    Seconds(0.3f);
    for (const auto& package : OnBed())
        ThrowOff(*package);
    Seconds(2);
    // About two seconds after the fall nothing can be taken back yet. After two more it can.
    Press("UIInteractions"); // too early
    ASSERT_TRUE(CargoLies(0, 2));
    Seconds(2);

    const auto places = [] {
        std::vector<Vec3> all;
        for (const auto& package : DroppedPackagesController::GetCargo())
            all.push_back(package->GetObject().Position());
        return all;
    };
    const std::vector<Vec3> before = places();
    // Eleven books leave no room for both spilt packages, so taking them back cannot be settled
    // without the screen.
    Offer(Names(11, "PKG_Books"), true);
    const size_t dropped = GeneralCargoController::GetAllDroppedPackages().size();
    // A journal that opens in the same frame goes first.
    InputController::DrivingInput().UIInteractions.performed.Subscribe(
        &Screen(), [this](InputAction&) { Core::TimeFreeze::Hold(this); });
    // The subscriber freezes time in the same frame, so the session gives way. It is not lost:
    // when time runs again, the screen opens without another press.
    Press("UIInteractions");
    EXPECT_EQ(GeneralCargoController::GetAllDroppedPackages().size(), dropped);
    InputController::DrivingInput().UIInteractions.performed.UnsubscribeAllOf(&Screen());
    Core::TimeFreeze::Release(this);
    Frames(2);
    AwaitScreen();
    // Eleven aboard and two from the ground make 13 cards for twelve cells.
    ASSERT_EQ(Screen().List()->Cards().size(), 13u);
    Cancel();
    ASSERT_TRUE(CargoLies(11, 2));
    // The places must be the same, but the order of the dropped list may change on the way.
    EXPECT_THAT(places(), testing::UnorderedElementsAreArray(before));

    GeneralCargoController::TryUnpackSelectedPackages("JOB");
    Seconds(4);
    // With the bed empty both fit, so one press packs them without the player's help.
    Press("UIInteractions");
    EXPECT_TRUE(CargoLies(2, 0));
}

TEST_F(Packing, EggsAndThenACrateThatAreTakenBackFindTheirPlacesAndTheCrateNeverStandsOnTheEggs) {
    // Looks the record up at every call, because restoring from text replaces the records. The
    // kind must be aboard.
    const auto find = [](const std::string& kind) {
        const PackageList load = GeneralCargoController::GetPackagesOnTruck();
        return *std::ranges::find(load, kind, &PackageData::PackageId);
    };
    const auto lose = [&](const char* kind) {
        GeneralCargoController::DropPackage(*find(kind), TruckBody().Position() + 4.0f * k_Right, {});
        // Saving and restoring in between shows that the old place survives a save and is not just
        // remembered in the running game.
        GeneralCargoController::RestoreCargoFromJson(GeneralCargoController::SnapshotCargoToJson());
    };
    const auto takeBackOne = [&] {
        const size_t lost = DroppedPackagesController::GetCargo().size();
        // Takes the one lost first. In loseAndTakeBackBoth that is the eggs, so the crate comes
        // second, when its place may already be gone.
        DroppedPackagesController::GetCargo().at(0)->PickUp();
        Frames(3);
        ASSERT_EQ(DroppedPackagesController::GetCargo().size(), lost - 1);
    };
    const auto loseAndTakeBackBoth = [&] {
        lose("PKG_Eggs");
        lose("PKG_Crate");
        takeBackOne();
        takeBackOne();
    };
    TestLoad::Pack(Names{"PKG_Eggs", "PKG_Crate"});
    // Both cells are chosen by hand and differ from the first free ones by the cab, so a fresh
    // search would not give the same answer.
    find("PKG_Eggs")->BaseLocation = {1, 0, 0};
    find("PKG_Crate")->BaseLocation = {0, 0, 1};
    loseAndTakeBackBoth();
    EXPECT_EQ(find("PKG_Eggs")->BaseLocation, Vec3i(1, 0, 0));
    EXPECT_EQ(find("PKG_Crate")->BaseLocation, Vec3i(0, 0, 1));

    // What has been packed onto its place meanwhile stays there.
    lose("PKG_Crate");
    find("PKG_Eggs")->BaseLocation = {0, 0, 1};
    takeBackOne();
    EXPECT_EQ(find("PKG_Eggs")->BaseLocation, Vec3i(0, 0, 1));

    // The eggs stand on the books, and would take the crate's place on the floor.
    for (const char* command : {"AddCash 1000", "Fit BED_Rails"})
        Console::Run(command);
    TestLoad::Pack(Names{"PKG_Books", "PKG_Books", "PKG_Books", "PKG_Books", "PKG_Books", "PKG_Eggs", "PKG_Crate"});
    ASSERT_EQ(find("PKG_Eggs")->BaseLocation.y, 1);
    // The eggs come back first, while the crate's floor space is empty. If they settled there, the
    // crate would have to go on top of them.
    loseAndTakeBackBoth();
    EXPECT_EQ(find("PKG_Crate")->BaseLocation.y, 0);
}

TEST_F(Packing, WhatHasLostItsSupportOpensOnTheFloor) {
    TestLoad::Pack("PKG_Eggs", 1);
    // Raised by hand to level 1 with nothing beneath. The empty offer then opens the screen
    // because of this package.
    GeneralCargoController::GetPackagesOnTruck()[0]->BaseLocation.y = 1;
    Offer({});
    EXPECT_EQ(Screen().CurrentCell().y, 0);
}

TEST_F(Packing, AChainsSnapshotOutlivesARepackAndIsRepackedForTheBedOfTheDay) {
    for (const char* command : {"AddCash 1000", "Fit BED_Big"})
        Console::Run(command);
    TestLoad::Pack("PKG_Coal", 2);
    GeneralCargoController::GetPackagesOnTruck()[0]->RealPosition.x = -0.95f; // it has slid onto the big bed's edge
    // The snapshot holds the two coals. The books packed next replace the load but not the
    // snapshot, which is then packed into the small bed.
    Session().SnapshotCargoForPackingSession();
    TestLoad::Pack("PKG_Books", 1);
    Console::Run("Fit BED_Small");
    ASSERT_TRUE(Session().TryAutopackCurrentCargo());
    Offer({"PKG_Eggs"});
    Cancel();
    Seconds(1);
    // The message is for the coal that had slid to x = -0.95, beyond the edge of the small bed.
    // Both still end up aboard.
    EXPECT_EQ(log.Take("spawned outside the trunk volume"), 1);
    EXPECT_TRUE(CargoLies(2, 0));
    EXPECT_EQ(cancelled, 1);
}

TEST_F(Packing, QuittingInTheMiddleLeavesTheLastSave) {
    TestLoad::Pack("PKG_Coal", 2);
    GameProgressController::SaveGame("AmberValley", "POI_Teresa");
    Offer({"PKG_Eggs"});
    Take(0);
    // One coal is off the bed and the shake test is running when the game restarts, so anything
    // written to the save too early would show in the count.
    Screen().OnClickBack();
    Press("TogglePhysics");
    Restart();
    AwaitDriving();
    EXPECT_TRUE(CargoLies(2, 0));
}

TEST_F(Packing, AScrapPileStaysUntilItsPackageIsAcceptedAndThenForGood) {
    // Searches each time, as the pile may have gone since the last look.
    const auto pile = [] { return World::FindObject("Scrap_pile_2/Pile"); };
    CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), pile()->Position() + Vec3(3, 0, 0), {}, false);
    Seconds(2);
    Press("UIInteractions");
    Seconds(0.5f);
    // The popup's other answer declines, so no session may start and the pile can still be used.
    Press("PopupInput/ChooseEast");
    ASSERT_FALSE(Session().IsSessionRunning());
    // Cancelling comes first and must leave the pile as it was, because the second round opens it
    // again.
    for (const bool accepts : {false, true}) {
        Seconds(0.5f);
        Press("UIInteractions");
        Seconds(0.5f);
        Press("PopupInput/ChooseNorth");
        AwaitScreen();
        ASSERT_EQ(Card(0).Identity.Source(), "SCRAP");
        // The first press takes the package and the second sets it down in the place found for it.
        Press("Submit");
        Press("Submit");
        accepts ? Accept() : Cancel();
        EXPECT_EQ(!pile(), accepts);
        EXPECT_TRUE(CargoLies(accepts, 0));
    }
    GameProgressController::SaveGame("AmberValley", "POI_Teresa");
    Restart();
    AwaitDriving();
    EXPECT_FALSE(pile());
    EXPECT_TRUE(CargoLies(1, 0));
    // Only the child Pile is removed for good. The object around it is still in the scene.
    EXPECT_TRUE(World::FindObject("Scrap_pile_2"));
}

TEST_F(Packing, NoGateGarageOrSavedPointCostsAHitPoint) {
    // The wait gives a load that was built badly time to bump or fall before the hit points are
    // read.
    const auto expectWhole = [this] {
        AwaitDriving();
        Seconds(1.5f);
        ASSERT_TRUE(CargoLies(10, 0));
        for (const auto& package : OnBed())
            ASSERT_EQ(package->CurrentHP(), 100);
    };
    const auto continueAtEveryPoint = [&] {
        // The ids are copied out before the loop, because each restart replaces the points they
        // were read from.
        Names points;
        std::ranges::transform(World::FindAll<OnScenePOI>(), std::back_inserter(points), &OnScenePOI::ID);
        for (const std::string& point :
             points | std::views::filter([](auto& id) { return id.starts_with("Checkpoint"); })) {
            SCOPED_TRACE(point);
            GameProgressController::SaveGame(Scenes::CurrentName(), point);
            QuorinSceneManager::RestartScene();
            expectWhole();
        }
    };
    TestLoad::Pack(k_FullBed);
    UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView)->OpenGarage();
    Seconds(1.5f);
    for (const char* command : {"AddCash 1000", "Fit WHE_Mud", "Fit BED_Rails"})
        Console::Run(command);
    Press("GarageInput/BackToGame");
    expectWhole();
    continueAtEveryPoint();

    // Puts the truck at a new spot on the road and rebuilds the load there before driving off at
    // 45 through the gate to the next scene.
    Console::Run("Place Road 1430");
    CargoController::PlayerCargo()->LoadCargo();
    Console::Run("follow Road 45");
    ASSERT_TRUE(RunUntil([] { return Scenes::CurrentName() == "ColdWater"; }, 20));
    Console::Run("follow");
    expectWhole();
    // The scene's name is read anew for each save, so this round covers the checkpoints of
    // ColdWater.
    continueAtEveryPoint();
}

} // namespace
} // namespace test
