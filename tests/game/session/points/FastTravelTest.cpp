/*
 * Travels between Fast_travel_Mill in AmberValley and Fast_travel_Harbour in ColdWater and checks
 * that truck, load, controls and save come through. Depart goes from a stop through its talk and
 * two popups to a trip under way; the tests then watch the scene change and wait with AwaitDriving
 * for the controls to return. Some break the trip off by quitting, by a scene that can't be read
 * or by disabling a stop. Others press keys between its windows or choose the timed run.
 */
#include "engine/physics/RigidBody.h"
#include "game/devtools/drivers/ShownTexts.h"
#include "game/localisation/TranslationManager.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

using testing::ElementsAre;

// Both stops are known.
class FastTravel : public testing::Test, public TestPoints {
protected:
    FastTravel() {
        Reveal("MISSION_01-002");
        Logic().DiscoverFastTravel("Fast_travel_Harbour");
    }
    void OpenMenu(std::string_view stop = "Fast_travel_Mill") {
        Take(stop);
        SkipTalk();
    }
    // Two accepted popups lie between the talk and the trip. A failed ASSERT_TRUE returns from
    // this helper only, not from the test that called it.
    void Depart(std::string_view stop = "Fast_travel_Mill") {
        OpenMenu(stop);
        AnswerPopup();
        AnswerPopup();
        ASSERT_TRUE(OnScenePOI::IsFastTravelInProgress);
    }
};

TEST_F(FastTravel, CarriesTruckAndLoadToTheOtherValleyWithoutAScratch) {
    StoryWalker::Take("Contractor_Moss");
    const int health = GeneralCargoController::GetPackagesOnTruck().at(0)->Health;
    Depart();
    EXPECT_FALSE(Chain("Garage_Amber").OnPlayerTriesToExecute(true, false, false));
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "ColdWater"; }));
    Seconds(2);
    // Two seconds after the scene change the trip still holds the controls, so the pause request
    // below must come to nothing.
    EXPECT_TRUE(OnScenePOI::IsFastTravelInProgress && !InputController::IsDrivingInputActive());
    Panel().OnPausePerformed(); // as its icon does
    EXPECT_FALSE(Panel().IsPaused());
    AwaitDriving();
    Seconds(4);

    EXPECT_FALSE(PlayerCar::ActiveInstance()->CarRigidbody->IsKinematic());
    EXPECT_LT(Distance(TruckPosition(), OnScenePOI::Find("Fast_travel_Harbour")->GetObject().Position()), 7);
    EXPECT_TRUE(UIManager::GetMenuView<UIPanelViewBase>(UIViewType::Gameplay)->IsVisible());
    EXPECT_THAT(Load(), ElementsAre("PKG_Vase"));
    EXPECT_EQ(CargoController::PlayerCargo()->CurrentPackages.at(0)->CurrentHP(), health);
}

TEST_F(FastTravel, AQuestionOfTheFirstFramesAfterAnArrivalIsHeard) {
    // A trip leaves the truck at the other stop, so even rounds depart from Mill and odd ones from
    // Harbour: round 3 goes back to AmberValley and raises its question 3 frames after the scene
    // change.
    const std::pair<const char*, const char*> ways[] = {{"Fast_travel_Mill", "ColdWater"},
                                                        {"Fast_travel_Harbour", "AmberValley"}};
    for (int frames = 0; frames < 8; ++frames) {
        const auto& [stop, scene] = ways[frames % 2];
        Depart(stop);
        ASSERT_TRUE(RunUntil([&] { return Scenes::CurrentName() == scene; }));
        Frames(frames);
        UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay)->ShowMissionTimeoutPopup();
        ASSERT_TRUE(RunUntil([] { return Turn::Now() == InputType::Popup; }, 5)) << frames;
        Seconds(0.6f);
        Press("ChooseEast", 0.5f);
        EXPECT_FALSE(PopupManager::IsShowing()) << frames;
        AwaitDriving();
        Seconds(1);
    }
}

TEST_F(FastTravel, QuittingOnTheTrailerEndsAtOneStopOrTheOther) {
    StoryWalker::Take("Contractor_Moss");
    Depart();
    QuitAndContinue();
    // The scene hasn't changed yet, so the game continues at the stop it was leaving. Further down
    // ColdWater is already open, and it continues at the stop of arrival.
    EXPECT_NEAR(TruckPosition().z, 196, 1);
    EXPECT_THAT(Load(), ElementsAre("PKG_Vase"));

    Depart();
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "ColdWater"; }));
    Seconds(2);
    options.firstScene = "ColdWater";
    QuitAndContinue();
    EXPECT_NEAR(TruckPosition().z, 352, 1);
    EXPECT_THAT(Load(), ElementsAre("PKG_Vase"));
}

TEST_F(FastTravel, WhereTheOtherValleyCantBeOpenedThePlayerIsAskedAndDrivesOn) {
    // The scene's text is replaced with one that can't be parsed, so loading fails once the trip
    // is under way.
    Scenes::AddScene("ColdWater", "{ broken");
    Depart();
    EXPECT_TRUE(RunUntil([]() -> bool { return Turn::IsLeavingScene; }));
    Console::Run("Popup.Choice2");
    AnswerPopup();
    EXPECT_TRUE(RunUntil([] { return !OnScenePOI::IsFastTravelInProgress; }));
    AwaitDriving();
    EXPECT_TRUE(IsShown("Panels/Display"));
    EXPECT_EQ(log.Take("Scene \"ColdWater\" can't be loaded"), 1);
}

TEST_F(FastTravel, AStopThatIsSwitchedOffGivesTruckAndControlsBack) {
    // A kinematic body isn't moved by forces, which makes this the sign that the trip still holds
    // the truck.
    const auto isCarried = [] { return TruckBody().IsKinematic(); };
    const auto switchOffAndDrive = [&](std::string_view stop) {
        const Ref<OnScenePOI> point = OnScenePOI::Find(stop);
        point->SetEnabled(false);
        Seconds(4);
        EXPECT_FALSE(OnScenePOI::IsFastTravelInProgress || isCarried());
        EXPECT_TRUE(IsDriving() && IsShown("Panels/Display"));
        // The press lasts 1 second and the throttle is read after 0.9, while it is still held.
        VirtualPlayer::Press("Throttle", 1);
        Seconds(0.9f);
        EXPECT_GT(PlayerCar::ActiveVehicle()->input->Throttle(), 0.9f) << stop;
        point->SetEnabled(true);
    };
    Depart();
    switchOffAndDrive("Fast_travel_Mill");
    EXPECT_EQ(Scenes::CurrentName(), "AmberValley");

    // While the truck settles at the other end.
    QuitAndContinue();
    Depart();
    // The truck is also free before the trip takes hold of it, so the test first waits for the
    // hold in ColdWater and only then for the release.
    ASSERT_TRUE(RunUntil([&] { return Scenes::CurrentName() == "ColdWater" && isCarried(); }));
    ASSERT_TRUE(RunUntil(std::not_fn(isCarried)));
    switchOffAndDrive("Fast_travel_Harbour");
}

TEST_F(FastTravel, NeitherTheJournalNorASecondTalkSlipsInBetweenItsWindows) {
    for (const char* action : {"DrivingInput/Pause", "OpenMap", "UIInteractions"}) {
        SCOPED_TRACE(action);
        OpenMenu();
        ASSERT_TRUE(RunUntil(PopupManager::IsShowing));
        Seconds(0.5f);
        VirtualPlayer::Press("PopupInput/Accept", 0);
        // Three frames after the first answer the driving input is active again, although the next
        // window is still to come. That is the gap in which the key is pressed.
        Frames(3);
        ASSERT_TRUE(InputController::IsDrivingInputActive());
        Press(action);
        EXPECT_FALSE(Panel().IsPaused() || IsTalking());
        AnswerPopup("ChooseEast");
        AnswerPopup("ChooseEast");
        AwaitDriving();
    }
}

TEST_F(FastTravel, TheJournalCanOpenOnceTheDisplayIsBack) {
    OpenMenu();
    ASSERT_TRUE(RunUntil(PopupManager::IsShowing));
    Seconds(0.5f);
    Press("ChooseEast", 0.05f);
    // This press comes too soon after the answer and opens nothing; once the display is back, the
    // same key works.
    Press("DrivingInput/Pause");
    EXPECT_TRUE(IsDriving() && IsShown("Panels/Display"));
    Press("DrivingInput/Pause");
    EXPECT_TRUE(Panel().IsOpen());
}

TEST_F(FastTravel, ATimedRunEndsAtItsTargetButDoesntStartDuringAJob) {
    TranslationManager::Instance()->SetLanguage(Language::Arabic); // in which messages made of pieces can go wrong
    OpenMenu();
    AnswerPopup("PopupInput/ChooseNorth");
    AnswerPopup("ChooseEast");
    AnswerPopup("PopupInput/ChooseNorth");
    AnswerPopup();
    AwaitDriving();
    EXPECT_EQ(Logic().FastTravelRunTarget(), "Fast_travel_Harbour");
    EXPECT_TRUE(PopupManager::IsShowing());
    EXPECT_EQ(ShownTexts::Faults("ar"), "");

    // The timed run is driven by road: the console puts the truck on it and steers until the scene
    // changes.
    Console::Run("Place Road 1480");
    Console::Run("follow Road 40");
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "ColdWater"; }));
    Console::Run("follow");
    AwaitDriving();
    Take("Fast_travel_Harbour");
    AnswerPopup();
    EXPECT_LT(Logic().GetFastTravelRecord("Fast_travel_Mill", "Fast_travel_Harbour"), 30);
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "ColdWater#Fast_travel_Harbour");

    Reveal("MISSION_03-001");
    StoryWalker::Take("Contractor_Bo");
    OpenMenu("Fast_travel_Harbour");
    AnswerPopup("PopupInput/ChooseNorth");
    AnswerPopup();
    AnswerPopup("PopupInput/ChooseEast");
    AwaitDriving();
    // With a job running, the choices end in plain driving without a run, and the chain must be
    // released so that the stop can be used again.
    EXPECT_FALSE(Logic().IsFastTravelRunActive() || Chain("Fast_travel_Harbour").IsChainActive());
    EXPECT_TRUE(UIManager::GetMenuView<UIPanelViewBase>(UIViewType::Gameplay)->IsVisible());
}

} // namespace
} // namespace test
