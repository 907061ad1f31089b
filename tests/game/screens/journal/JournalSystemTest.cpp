// The journal's system actions.
#include "engine/canvas/Image.h"
#include "engine/canvas/Sprite.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/screens/journal/system/UIJournal_System_ViewButton.h"
#include "game/ui/UIManager.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

// Joins the test case and the journal's driver, and keeps what was last read from the button that
// gives up.
class JournalSystem : public testing::Test, public TestJournal {
protected:
    // Those that can't be used stand in brackets.
    std::string Buttons() {
        // Opens the page, reads it and returns to driving, so it can be called again after each
        // change in the story. A button that isn't on the page is left out of the string, while
        // one that is there but can't be used reads like "(Repack)".
        Open(UIJournalViewType::System);
        std::vector<std::string> names;
        for (const auto button : Panel().GetObject().FindAllInChildren<UIJournal_System_ViewButton>())
            names.push_back(button->IsAvailable() ? button->Name() : "(" + button->Name() + ")");
        // Read while the page is still open. Both keep their values until the next call, so a test
        // must call Buttons before it looks at them.
        label = TextOf("Actions/GiveUp/Label");
        icon = World::FindObject("Actions/GiveUp/Icon")->Get<Image>()->sprite->Name();
        Press("MenuInput/BackToGame");
        AwaitDriving();
        return Join(names, " ");
    }
    // Runs the button's action directly, without moving the selection by hand, and leaves the
    // screen as the action made it. The pause gives a popup or another page time to appear.
    void Choose(const std::string& button) {
        Open(UIJournalViewType::System);
        World::FindObject("Actions/" + button)->Get<UIJournal_System_ViewButton>()->ExecuteButtonAction();
        Seconds(0.7f);
    }

    std::string label, icon; // of the button that gives up
};

TEST_F(JournalSystem, OffersWhatTheStoryAllows) {
    EXPECT_EQ(Buttons(), "(Repack) Reload (GiveUp) Settings Quit");
    StoryWalker::Take("POI_Teresa");
    EXPECT_EQ(Buttons(), "Repack Reload (Travel) GiveUp Settings Quit");
    // For this first job the button restarts it, though its name is still GiveUp.
    EXPECT_EQ(icon + ": " + label, "Icons/restart: Restart the job");

    Logic().AbortActiveMissionAndReturn();
    Logic().ForceCompleteRevealChain(Mission("MISSION_01-004"));
    Logic().StartFastTravelRun("Fast_travel_Mill", "Fast_travel_Harbour");
    EXPECT_EQ(Buttons(), "(Repack) Reload Travel Restart GiveUp Settings Quit");

    // The run is ended before a mission starts, so that what follows is due to the mission alone.
    Logic().CancelFastTravelRun();
    Logic().StartMission(Mission("MISSION_01-004"));
    EXPECT_EQ(Buttons(), "(Repack) Reload Travel Restart GiveUp Settings Quit");
    // The list of names is the same as before, so only the icon and label tell what the button
    // does now.
    EXPECT_EQ(icon + ": " + label, "Icons/cross: Give up the job");
}

TEST_F(JournalSystem, AQuestionThatWasRefusedCanBeAskedAgain) {
    Logic().ForceCompleteRevealChain(Mission("MISSION_01-002"));
    StoryWalker::Take("Contractor_Moss");
    Choose("GiveUp");
    Press("PopupInput/ChooseEast");
    EXPECT_TRUE(Logic().ActiveMission() && Panel().IsOpen());
    // The refusal leaves the journal open with the button still selected, so Accept alone asks
    // again.
    Press("MenuInput/Accept");
    Press("PopupInput/ChooseNorth");
    AwaitDriving();
    EXPECT_FALSE(Logic().ActiveMission());
    // The job's cargo leaves the truck together with the job.
    EXPECT_TRUE(GeneralCargoController::GetPackagesOnTruck().empty());
}

TEST_F(JournalSystem, PackingAgainCountsFromItsOpeningAndQuittingAsksNothing) {
    StoryWalker::Take("POI_Teresa");
    Choose("Repack");
    // The session starts some time after the button, and the test can't go on to cancel it before
    // then.
    ASSERT_TRUE(RunUntil([] { return PackingViewManager::ActiveInstance()->IsSessionRunning(); }));
    // The perfect packing is lost as soon as the session opens, before anything has been moved.
    EXPECT_FALSE(Logic().ActiveMission()->Log().PerfectPacking());
    PackingViewManager::ActiveInstance()->CancelPackingView();
    AwaitDriving();
    Choose("Quit");
    EXPECT_TRUE(QuorinSceneManager::IsLeavingScene);
}

TEST_F(JournalSystem, TheSettingsHoldTheJournalAndAreUndoneWhenItClosesOverThem) {
    Choose("Settings");
    EXPECT_TRUE(IsShown("SystemPage/Right/Brightness"));
    // Takes a fresh copy at each call, so it sees every change made in between.
    const auto brightness = [] { return Core::GameSetup::CopyCurrentSetup()->Brightness; };
    const auto before = brightness();
    // The settings listen to the popup's controls and not to those of the menu.
    Press("PopupInput/NextCategory");
    Press("PopupInput/SelectEast");
    // A request for another page is ignored while the settings are open, and the changed
    // brightness stays for now.
    Panel().ShowView(int(UIJournalViewType::Missions));
    EXPECT_EQ(Panel().CurrentViewType(), UIJournalViewType::System);
    EXPECT_NE(brightness(), before);

    Panel().BackToGame();
    AwaitDriving();
    EXPECT_EQ(brightness(), before);
    Seconds(0.5f);
    Open(UIJournalViewType::System);
    // The journal opens on its actions again and not on the settings that were left open.
    EXPECT_TRUE(IsShown("Actions/Reload"));
}

TEST_F(JournalSystem, ReloadingForgetsWhatWasNotSaved) {
    StoryWalker::Take("POI_Teresa");
    // Reported after the last save, so reloading has to drop it. The job and its two packages do
    // come back, which places that save after the pickup.
    Logic().ReportMissionHandicap(MissionHandicapType::PerfectPackingFailed);
    Choose("Reload");
    Press("PopupInput/ChooseNorth");
    AwaitDriving();
    EXPECT_TRUE(Logic().ActiveMission()->Log().PerfectPacking());
    EXPECT_EQ(GeneralCargoController::GetPackagesOnTruck().size(), 2u);
}

} // namespace
} // namespace test
