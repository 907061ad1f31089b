/*
 * Plays through the title menu and the screens around it by virtual presses, from the brightness
 * setup to the end screen. Progress and preferences are written first and the Menu scene is loaded
 * afterwards, because the menu builds its buttons from them. The tests then follow the selection,
 * the current scene and the active save slot. Pauses after loading and pressing let the
 * transitions finish.
 */
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/screens/title/UIMainMenuButton.h"
#include "game/screens/title/UIMainMenuPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/ui/layers/UIBrightnessSetupControl.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct TitleMenu : testing::Test, TestGame {
    // Marks the brightness setup as done, which would otherwise come before the menu. A second
    // call reloads the scene and so shows progress that was made in between.
    void ShowTitle() {
        Prefs::SetInt(UIBrightnessSetupControl::SetupDoneKey, 1);
        Scenes::Load("Menu");
        Seconds(2);
    }
    void Press(std::string_view action) {
        VirtualPlayer::Press(action);
        Seconds(0.5f);
    }
    static std::string Selected() { return World::FindFirst<UIMainMenuPanelView>()->SelectedButton()->Name(); }
    // Canvas y grows upwards, so an upper button minus a lower one gives a positive distance.
    static float HeightOf(const std::string& button) {
        return World::FindObject("Column/" + button)->Get<Rectangle>()->CanvasPosition().y;
    }
};

TEST_F(TitleMenu, HiddenButtonsLeaveNoGapAndOneThatGoesTakesNoSelectionWithIt) {
    ShowTitle();
    // Buttons are 96 apart: Continue, NewGame, one more and Quit make three gaps. With SignIn
    // shown there are four, or 384.
    EXPECT_NEAR(HeightOf("Continue") - HeightOf("Quit"), 3 * 96, 0.1f);
    GeneralMediator::UpdateSignInButtonVisibility(true);
    Press("MenuInput/SelectSouth");
    Press("MenuInput/SelectSouth");
    EXPECT_EQ(Selected(), "SignIn");
    EXPECT_NEAR(HeightOf("Continue") - HeightOf("Quit"), 4 * 96, 0.1f);
    GeneralMediator::UpdateSignInButtonVisibility(false);
    // The selected button has just vanished, so the selection must move to one that is still
    // there.
    EXPECT_EQ(Selected(), "NewGame");

    // A pad that is pulled out with its button down leaves a menu that the keys work.
    VirtualPlayer::Press("MenuInput/SelectNorth", 10);
    // The press needs frames to reach the menu before the device goes. It moves the selection from
    // NewGame round to Quit, which the keyboard then accepts.
    Frames(2);
    Input::RemoveDevice(VirtualPlayer::Device(DeviceKind::Gamepad));
    VirtualPlayer::Press("MenuInput/Accept", 0.1f, DeviceKind::Keyboard);
    EXPECT_TRUE(RunUntil(Application::IsQuitting, 2));
}

TEST_F(TitleMenu, ACheckpointInASceneThatIsGoneContinuesInTheFirst) {
    GameProgressController::SetCheckpoint("Nowhere", "Flag");
    ShowTitle();
    Press("MenuInput/Accept");
    Press("MenuInput/Accept");
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "AmberValley"; }, 1));
}

TEST_F(TitleMenu, GoesOnWhereAValleyCannotBeOpened) {
    ShowTitle();
    // Replaces the scene with text that can't be parsed, only after the menu is up, so that the
    // failure happens on starting the game.
    Scenes::AddScene("AmberValley", "{ broken");
    Press("MenuInput/Accept");
    Press("PopupInput/Accept");
    EXPECT_TRUE(RunUntil([this] { return log.Take("Scene \"AmberValley\" can't be loaded") > 0; }, 2));
    Seconds(2);
    // Quitting by way of the menu proves that it still takes input after the failed load.
    Press("MenuInput/SelectNorth");
    Press("MenuInput/Accept");
    EXPECT_TRUE(RunUntil(Application::IsQuitting, 2));
}

TEST_F(TitleMenu, AFinishedStoryCannotBeContinuedButExplored) {
    ShowTitle();
    GameProgressController::SetCheckpoint("ColdWater", "Checkpoint_Harbour");
    GameProgressController::MarkGameCompleted();
    // The menu is loaded again because it was first built before the story was finished.
    ShowTitle();
    ASSERT_EQ(Selected(), "Explore");
    Press("MenuInput/Accept");
    // The popup may or may not come up, so it is answered only if it is there.
    if (PopupManager::IsShowing())
        Press("PopupInput/ChooseNorth");
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() != "Menu"; }, 2));
    EXPECT_EQ(SaveSlot::Active(), SaveSlotType::Explore);
    ShowTitle();
    // Returning to the title must switch the slot back, or a later game would be saved as
    // exploring.
    EXPECT_EQ(SaveSlot::Active(), SaveSlotType::FirstPass);
}

TEST_F(TitleMenu, TheBrightnessScreenKeepsAValueBetweenItsStepsAndShowsOnlyOnce) {
    ShowTitle();
    Core::GameSetup::SetBrightnessValue(0.65f);
    UIBrightnessSetupControl::DebugResetSetup();
    // Loads the scene directly, since ShowTitle would mark the setup as done again.
    Scenes::Load("Menu");
    Seconds(2);
    // The slider can show only 6 for 0.65. The stored 13 counts steps of 0.05, so 13 * 0.05 =
    // 0.65: accepting without moving the slider must not turn it into 0.6.
    EXPECT_EQ(World::FindFirst<Slider>()->Value(), 6);
    Press("BrightnessSetupInput/Accept");
    EXPECT_EQ(Prefs::GetInt("Brightness"), 13);
    EXPECT_EQ(Selected(), "NewGame");
    EXPECT_FALSE(World::FindFirst<UIBrightnessSetupControl>(Search::IncludeInactive)->ShouldShow());
}

TEST_F(TitleMenu, TheSettingsAtRestAllocateNothingAndLayNothingOut) {
    ShowTitle();
    Press("MenuInput/SelectSouth");
    Press("MenuInput/Accept");
    // Without this check the counts below could pass on the title alone, with no settings open.
    ASSERT_TRUE(World::FindObject("Page"));
    const int layouts = Layout::ActionCount();
    const AllocationCount allocations;
    // Both counters are read just before these frames, so the work of opening the page isn't
    // included.
    Frames(30);
    EXPECT_EQ(allocations.Get(), 0);
    EXPECT_EQ(Layout::ActionCount(), layouts);
}

TEST_F(TitleMenu, TheEndScreenIsLeftByTheSecondPress) {
    ShowTitle();
    GameProgressController::SaveGame("ColdWater", "Old_dam"); // a place that is not opened here
    Scenes::Load("ThankYou");
    Seconds(2);
    Press("AgreeInDialog");
    Seconds(1);
    // The first press must not leave the screen even after a second of waiting; it takes the next
    // one.
    EXPECT_EQ(Scenes::CurrentName(), "ThankYou");
    Press("AgreeInDialog");
    Seconds(1);
    EXPECT_EQ(Scenes::CurrentName(), "Menu");
}

} // namespace
} // namespace test
