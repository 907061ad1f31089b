// The journal's frame: pausing, paging and the cheat.
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "game/screens/journal/collectibles/UIJournal_CollectiblesView.h"
#include "game/screens/map/MapInstance.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "tests/support/TestDrive.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

using enum UIJournalViewType;

// Going forward, the ring is System, Missions, Map, Collectibles and System again.
TEST(Journal, PausesPagesRoundItsCategoriesAndRemembersTheLast) {
    TestJournal game;
    // Time must already stand still this soon after the press, before the journal has fully
    // opened.
    game.Press("DrivingInput/Pause", 0.05f);
    EXPECT_TRUE(Core::TimeFreeze::IsFrozen());
    game.AwaitOpen();
    game.Seconds(0.5f);
    EXPECT_EQ(game.Panel().CurrentViewType(), System);

    for (const auto& [view, page] :
         {std::pair(Missions, "MissionsPage"), {Map, "MapPage"}, {Collectibles, "FindsPage"}}) {
        game.Press("MenuInput/NextCategory");
        EXPECT_EQ(game.Panel().CurrentViewType(), view);
        EXPECT_TRUE(game.IsShown(page)) << page;
    }
    game.Press("MenuInput/NextCategory");
    EXPECT_EQ(game.Panel().CurrentViewType(), System);
    // The extended part of the frame is faded out on the system page; on Missions its alpha is 1.
    EXPECT_EQ(World::FindObject("Frame/Extended")->Get<OpacityGroup>()->alpha, 0);
    // One step back from System wraps round to Collectibles, and closing there makes it the page
    // to be remembered.
    game.Press("MenuInput/PreviousCategory");
    game.Press("MenuInput/BackToGame");
    game.AwaitDriving();

    game.Press("DrivingInput/Pause");
    EXPECT_EQ(game.Panel().CurrentViewType(), Collectibles);
    game.Press("MenuInput/BackToGame");
    game.AwaitDriving();
    // The map's own key goes to the map, whatever page was remembered.
    game.Press("DrivingInput/OpenMap");
    EXPECT_EQ(game.Panel().CurrentViewType(), Map);
}

TEST(Journal, ComesIntoViewAgainAfterAnotherPanelTookItsPlace) {
    TestJournal game;
    game.Open(Missions);
    // Both switches happen with no frame between them, so the journal is called back before it has
    // had time to fade out. It must still end fully visible, panel and frame alike.
    UIManager::SwitchCanvas(UIViewType::Gameplay);
    UIManager::SwitchCanvas(UIViewType::Journal);
    game.Seconds(1);
    EXPECT_EQ(game.Panel().Get<OpacityGroup>()->alpha, 1);
    EXPECT_EQ(World::FindObject("Frame/Extended")->Get<OpacityGroup>()->alpha, 1);
}

TEST(Journal, TheMapShowsHoweverSoonItIsLeftAndTurnedToAgain) {
    TestJournal game;
    game.Open(Missions);
    // Leaves the map after 20, 23 and so on up to 41 frames, so that the change falls on eight
    // different moments of its coming in.
    for (int frames = 20; frames < 44; frames += 3) {
        game.Panel().ShowView(int(Map));
        game.Frames(frames);
        game.Panel().ShowView(int(Collectibles));
        // Only two frames on the other page, so the map is wanted again while it is still being
        // left.
        game.Frames(2);
        game.Panel().ShowView(int(Map));
        game.Seconds(1.2f);
        EXPECT_TRUE(World::FindFirst<MapInstance>()) << frames;
        // Every round starts from the same page, with the map left for a full second.
        game.Panel().ShowView(int(Missions));
        game.Seconds(1);
    }
}

TEST(Journal, TakesNoActionWhileItCloses) {
    TestJournal game;
    game.Open(System);
    // So short a time that Accept arrives during the closing, when it must not set off the button
    // selected on the page.
    game.Press("MenuInput/BackToGame", 0.12f);
    game.Press("MenuInput/Accept");
    EXPECT_FALSE(PopupManager::IsShowing());
    game.AwaitDriving();
}

TEST(Journal, TenQuickTapsOfferCoins) {
    TestJournal game;
    game.Open(System);
    const int coins = PlayerCar::ActiveSetup()->MoneyValue();
    // Taps 0.7 seconds apart, a gap that still counts as quick.
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) {
            game.Panel().RegisterCheatTap();
            game.Seconds(0.7f);
        }
    };
    tap(9);
    // Makes the gap 0.9 seconds, which ends the series. Had the count gone on, the next tap would
    // have been the tenth and opened the popup.
    game.Seconds(0.2f);
    tap(9);
    EXPECT_FALSE(PopupManager::IsShowing());
    // The tenth of the second series.
    tap(1);
    // Two seconds are enough for the wallet's label to count up to the new sum.
    game.Press("PopupInput/Accept", 2);
    EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), coins + 100);
    EXPECT_EQ(game.TextOf("Journal/Frame/Wallet/Coins/Amount"), std::to_string(coins + 100));
}

TEST(Journal, FingersAloneFollowItsBubblesAndCloseIt) {
    TestDrive drive;
    drive.options.firstScene = "AmberValley";
    drive.options.profile = Profile::Phone;
    // Every input here is a tap. The first on CloseJournal comes while the map's bubble is up and
    // does not close the journal: it is still open after the taps that follow. The last one does
    // close it, and driving goes on.
    EXPECT_EQ(drive.Play(R"(
        0    wait InputController.IsDrivingInputActive == true WITHIN 3
        +0   call ContentManager.ProgressionLogic.ForceCompleteRevealChain MISSION_01-002
        +0   wait TutorialManager.CurrentTextId == TUT_07_JOURNAL WITHIN 4
        +1   tap JournalIcon
        +0   wait TutorialManager.CurrentTextId == TUT_08_MAP WITHIN 2
        +0.5 tap CloseJournal
        +0.5 tap Actions/Settings
        +0.5 tap Actions/Quit
        +0.5 expect UIJournalPanelView.IsOpen == true
        +0   tap MapTab
        +0.5 tap MissionsTab
        +1   picture phone.png
        +0   expect Frame/Tips:Object.IsActive == false
        +0   tap CloseJournal
        +1   expect TimeFreeze.IsFrozen == false
        +0   expect InputController.IsDrivingInputActive == true
        +0   quit
    )"),
              0)
        << drive.errors;
}

TEST(JournalFinds, TheSelectionWrapsRoundAGridWithAShortLastRow) {
    using enum UIJournal_CollectiblesView::Direction;
    // Start, direction and goal, for ten finds in rows of four, so the last row holds only 8 and
    // 9. South from 6 finds nothing below and wraps to 2, North from 3 passes over the short row
    // to 7, and West from 8 wraps within its row to 9.
    const std::tuple<int, UIJournal_CollectiblesView::Direction, int> moves[] = {
        {9, South, 1}, {6, South, 2}, {1, South, 5}, {1, North, 9}, {3, North, 7}, {9, North, 5},
        {9, East, 9},  {3, East, 0},  {8, West, 9},  {0, West, 3},  {5, West, 4}};
    for (const auto& [from, direction, to] : moves)
        EXPECT_EQ(UIJournal_CollectiblesView::Neighbour(from, direction, 10), to) << from << " " << int(direction);
}

TEST(JournalFinds, OpensOnTheLatestFindAndTellsNothingOfTheOthers) {
    TestJournal game;
    // PAGE_2 is found last, so the page opens on it: the latest find counts, not the highest
    // number.
    for (const char* page : {"PAGE_7", "PAGE_2"})
        game.Logic().SetCollectibleFound(Assets::Load<CollectibleConfig>(page));
    game.Open(Collectibles);
    EXPECT_EQ(game.TextOf("Main/Finds/Counter/Count"), "2/8");
    EXPECT_EQ(game.TextOf("Main/Finds/Title"), "Day 2");
    game.Press("MenuInput/SelectEast");
    // Joined so that one check shows both texts to be empty.
    EXPECT_EQ(game.TextOf("Main/Finds/Title") + game.TextOf("Main/Finds/Reading/Description"), "");
    EXPECT_TRUE(game.IsShown("Grid/PAGE_1/Selected") && game.IsShown("Grid/PAGE_1/Empty"));
}

TEST(JournalFinds, TheStickScrollsALongTextToItsEndAndTheNextFindBeginsAtItsTop) {
    TestJournal game;
    game.Logic().SetCollectibleFound(Assets::Load<CollectibleConfig>("PAGE_2"));
    game.Open(Collectibles);
    // A reference, so the checks below read the position as it is then. The same text object
    // serves the next find as well.
    const Rectangle& text = *World::FindObject("Finds/Reading/Description")->Get<Rectangle>();
    // Makes the window lower than the text, or there would be nothing to scroll.
    World::FindObject("Finds/Reading")->Get<Rectangle>()->SetHeight(20);
    VirtualPlayer::Press("MenuInput/RightSelectSouth", 1);
    game.Seconds(1.2f);
    // The end is reached when the text has moved by its height less the window's 20: a text 60
    // high would stop at 40.
    EXPECT_NEAR(text.anchoredPosition.y, text.Size().y - 20, 0.5f);
    game.Press("MenuInput/SelectEast", 0.2f);
    EXPECT_NEAR(text.anchoredPosition.y, 0, 0.5f);
}

} // namespace
} // namespace test
