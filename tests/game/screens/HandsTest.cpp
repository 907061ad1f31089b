// Hands as they are, on every screen that steps, scrolls or drags: a stick is pushed askew and springs back past its
// middle, keys overlap, a finger rolls while it taps, and a second one rests on the glass.
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/console/Console.h"
#include "engine/console/ValuePath.h"
#include "engine/input/Input.h"
#include "engine/platform/Prefs.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scenes.h"
#include "game/progression/content/CollectibleConfig.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/ui/layers/UIBrightnessSetupControl.h"
#include "tests/support/TestJournal.h"

namespace test {
namespace {

// One step of a replayed gesture: wait `seconds`, then set `control` to `value`. Keys use x alone,
// 1 for down and 0 for up. `control` is a view, so the text behind it has to outlive the trace;
// the constants and literals used here do.
struct Change {
    float seconds; // since the last one
    std::string_view control;
    Vec2 value;
};
using Trace = std::vector<Change>;

constexpr std::string_view k_Stick = "<Gamepad>/leftStick", k_Up = "<Keyboard>/w", k_Down = "<Keyboard>/s",
                           k_Left = "<Keyboard>/a", k_Right = "<Keyboard>/d";

// Adds a sideways part of 0.7 of the push to it. A way of (0, -0.58) becomes (-0.406, -0.58), and
// a list that steps up and down must not take the sideways part for a step of its own. A push of
// 0.8 comes out about 0.98 long, still within the stick's circle.
Trace Pushed(Vec2 way) {
    const Vec2 askew = way + Vec2(way.y, -way.x) * 0.7f; // no thumb goes quite straight
    Trace trace;
    // The seconds are the wait before a share is reached, so the full push lasts 0.25 s. The -0.3
    // is the spring back past the middle, which must not count as a step the other way. The first
    // entry spells out std::pair because the bare braces after it take their type from it.
    for (const auto& [seconds, share] : {std::pair(0.0f, 0.3f),
                                         {0.03f, 0.7f},
                                         {0.03f, 1.0f},
                                         {0.25f, 0.93f},
                                         {0.1f, 0.55f},
                                         {0.02f, 0.2f},
                                         {0.02f, -0.3f},
                                         {0.03f, 0.1f},
                                         {0.03f, 0.0f}})
        trace.push_back({seconds, k_Stick, askew * share});
    return trace;
}

// Half way, by a thumb that can't decide.
Trace Wavering(Vec2 way) {
    // The dips to 0.42 and 0.4 are not a release: ExpectSteps wants the whole trace to end where a
    // single press ends. The closing 0 lets go of the stick for the next trace.
    Trace trace;
    for (const float share : {0.55f, 0.42f, 0.56f, 0.4f, 0.55f, 0.0f})
        trace.push_back({0.25f, k_Stick, way * share});
    return trace;
}

// Down for a tenth of a second, then up. ExpectSteps measures the other hands against this press.
Trace Pressed(std::string_view key) {
    return {{0, key, {1, 0}}, {0.1f, key, {0, 0}}};
}

// The second key goes down at 0.22 s, while the first is held until 0.27 s, so both are down for
// 0.05 s. The second comes up at 0.49 s.
Trace Overlapping(std::string_view first, std::string_view second) {
    return {{0, first, {1, 0}}, {0.22f, second, {1, 0}}, {0.05f, first, {0, 0}}, {0.22f, second, {0, 0}}};
}

// The fixture replays traces through virtual devices and compares values read as text before and
// after. The screen size is fixed because touches are given in canvas units and turned into screen
// positions.
struct Hands : testing::Test, TestJournal {
    Hands() { engine::Screen::SetSize(1920, 1080); }

    // Waits, queues one change and runs on so that the game sees it before the next one. Nothing
    // is let go at the end: a trace that stops on a press leaves the key down, which one test
    // below relies on.
    void Play(const Trace& trace) {
        for (const auto& [seconds, control, value] : trace) {
            Seconds(seconds);
            // A reference, not a copy, since its address goes into the queue.
            const Control& moved = ControlLayout::Get(control);
            Input::Queue({VirtualPlayer::Device(moved.kind), &moved}, value);
            Frames();
        }
        // Lets the screen settle, so that the caller reads where the gesture ended and not a state
        // on the way.
        Seconds(0.6f);
    }
    static std::string Read(const char* value) { return ValuePath(value).Read().Dump(); }

    // Each real hand does what one clean press of a key does.
    void ExpectSteps(const char* value, bool isUpright = true) {
        // The clean presses set the two expected values, `before` and `after`, and the other
        // traces must land on one of them. There has to be an entry to step to, or the first check
        // fails. Each pair goes there and back, so the list ends on `before` and the next check
        // can follow.
        SCOPED_TRACE(value);
        const auto [on, back] = isUpright ? std::pair(k_Down, k_Up) : std::pair(k_Right, k_Left);
        const Vec2 way = isUpright ? Vec2(0, -1) : Vec2(1, 0);
        const std::string before = Read(value);
        Play(Pressed(on));
        const std::string after = Read(value);
        EXPECT_NE(after, before);
        Play(Pressed(back));
        EXPECT_EQ(Read(value), before);
        // The traces differ in strength: 0.58 this way, 0.8 on the way back. The stronger one
        // springs past the middle by 0.3 * 0.8 = 0.24 and leans 0.56 sideways, and must still make
        // one step.
        Play(Pushed(way * 0.58f));
        EXPECT_EQ(Read(value), after) << "stick";
        Play(Pushed(-way * 0.8f));
        EXPECT_EQ(Read(value), before) << "stick back";
        Play(Wavering(way));
        EXPECT_EQ(Read(value), after) << "wavering stick";
        Play(Wavering(-way));
        EXPECT_EQ(Read(value), before) << "wavering stick back";
        // One step on and one back. If the second press were lost because the first key is still
        // down, the value would stay on `after`.
        Play(Overlapping(on, back));
        EXPECT_EQ(Read(value), before) << "overlapping keys";
    }

    // Takes canvas units and runs on after the touch, so calls in a row with the same finger are a
    // drag and not one jump.
    void Touch(int finger, Vec2 unit) {
        VirtualPlayer::Touch(finger, Canvas::ToScreen(unit));
        Frames();
    }
    // A tap that rolls by 20 pixels still counts.
    void ExpectTap(std::string_view button, const char* changes) {
        SCOPED_TRACE(button);
        const std::string before = Read(changes);
        // The finger lands on the middle, moves 8 and then 20 units along y, and lifts there. It
        // is enough that the value has changed; the caller picks one that this button changes.
        const Vec2 middle = World::FindObject(button)->Get<Rectangle>()->CanvasRect().Center();
        for (const float rolled : {0, 8, 20})
            Touch(1, middle + Vec2(0, rolled));
        VirtualPlayer::Lift(1);
        Seconds(0.6f);
        EXPECT_NE(Read(changes), before);
    }
    // The list follows the finger that came last, and stays where that leaves it.
    void ExpectOneLeads(std::string_view list) {
        SCOPED_TRACE(list);
        const Ref<ScrollView> view = World::FindObject(list)->Get<ScrollView>();
        // The flags become 0 or 1, so a vertical list gives (0, 1) and the same sums drag it along
        // whichever way it scrolls.
        const Vec2 axes(view->horizontal, view->vertical);
        const Vec2 middle = view->Get<Rectangle>()->CanvasRect().Center();
        const Vec2 thumb = middle - axes * 160.0f;
        float furthest = 0;
        // The last row stands for the whole content: its canvas position moves as the list
        // scrolls.
        const Ref<Rectangle> row = view->content->GetObject().Children().back()->Get<Rectangle>();
        Vec2 last = row->CanvasPosition();
        // The first finger drags 60 units in ten steps and then trembles by one: offsets 0, 7, 12
        // up to 60, then 61, 60 and so on. The second lands in the middle at step 10, when the
        // first is 100 units away, further than the 80 a step may move the row. It then moves 2
        // units a step, up to 58.
        for (int step = 0; step < 40; ++step) {
            Touch(1, thumb + axes * float(step % 2 + std::min(step, 10) * 6));
            if (step >= 10)
                Touch(2, middle + axes * float(step - 10) * 2.0f);
            furthest = std::max(furthest, Distance(std::exchange(last, row->CanvasPosition()), last));
        }
        EXPECT_LT(furthest, 80);
        for (const int finger : {1, 2})
            VirtualPlayer::Lift(finger);
        // The lifts have to reach the list before its speed is read.
        Frames();
        EXPECT_LT(Length(view->velocity), 200);
        Seconds(1);
    }
};

// The order matters: the tap on the card changes IsHolding, and only after that are the cells
// stepped through, first sideways and then up and down.
TEST_F(Hands, PackAsTheyAreMeant) {
    Console::Run("TestPacking 1 PKG_Crate 4 PKG_Eggs");
    ASSERT_TRUE(RunUntil([] { return Read("UIPackingPanelView.IsPanelActive") == "true"; }));
    Seconds(0.5f);
    ExpectSteps("PackingCardList.CurrentIndex");
    ExpectOneLeads("Screen/List");
    ExpectTap("Card1", "UIPackingPanelView.IsHolding");
    ExpectSteps("UIPackingPanelView.CurrentCell", false);
    ExpectSteps("UIPackingPanelView.CurrentCell");
    // Two rolled keys have to move one cell right and one up. The opposite pair undoes that, and
    // the same way with clean presses must end in the same corner.
    Play(Overlapping(k_Right, k_Up));
    const std::string corner = Read("UIPackingPanelView.CurrentCell");
    Play(Overlapping(k_Left, k_Down));
    Play(Pressed(k_Right));
    Play(Pressed(k_Up));
    EXPECT_EQ(Read("UIPackingPanelView.CurrentCell"), corner);
}

TEST_F(Hands, PackNothingByAPressThatWasMeantForWhatCameBefore) {
    const auto card = [] { return Read("PackingCardList.CurrentIndex"); };
    // The key goes down before the panel opens and is let go only after the check. The list must
    // not take a key held since before for a press.
    Play({{0, k_Down, {1, 0}}}); // the brake
    Console::Run("TestPacking 4 PKG_Eggs");
    ASSERT_TRUE(RunUntil([] { return Read("UIPackingPanelView.IsPanelActive") == "true"; }));
    Seconds(0.7f);
    EXPECT_EQ(card(), "0");
    Play({{0, k_Down, {0, 0}}});

    TutorialManager::ResetShownTutorials();
    TutorialManager::ActiveInstance()->ShowTutorial("TUT_03_PACK", {}, {}, TutorialGate::None);
    Seconds(0.7f);
    // This press has to close the bubble and go no further, so the list stays on 0. The next
    // press, with no bubble in its way, steps to 1.
    Play(Pressed("<Keyboard>/downArrow"));
    EXPECT_EQ(TutorialManager::CurrentTextId(), "");
    EXPECT_EQ(card(), "0");
    Play(Pressed(k_Down));
    EXPECT_EQ(card(), "1");
}

TEST_F(Hands, LeafThroughTheJournalAsTheyAreMeant) {
    using enum UIJournalViewType;
    // ExpectSteps needs a second entry to go to, so missions and pages are added before the
    // journal opens.
    Logic().ForceCompleteRevealChain(Mission("MISSION_01-004"));
    for (const char* page : {"PAGE_1", "PAGE_2", "PAGE_3", "PAGE_4"})
        Logic().SetCollectibleFound(Assets::Load<CollectibleConfig>(page));
    const std::pair<UIJournalViewType, const char*> pages[] = {
        {Missions, "UIJournal_MissionsView.GetSelectedButtonId"},
        {System, "UIJournal_SystemView.m_SelectedButtonId"},
        {Collectibles, "UIJournal_CollectiblesView.m_SelectedItemId"}};
    Open(Missions);
    for (const auto& [page, value] : pages) {
        Panel().ShowView(int(page));
        Seconds(1);
        ExpectSteps(value);
    }
    Panel().ShowView(int(Map));
    Seconds(1);
    ExpectOneLeads("Content/Area");
    ExpectTap("Zoom/In", "UIJournal_MapView.m_CurrentScale");

    // A touch pad turns the wheel by small parts, and sideways.
    const auto zoom = [this](Vec2 turn, int times) {
        for (int i = 0; i < times; ++i)
            Play({{0, "<Mouse>/scroll", turn}});
        return Read("UIJournal_MapView.m_CurrentScale");
    };
    Console::Run("click Content/Area");
    Seconds(0.3f);
    // `wide` is worked out before `near`, as they are declared in that order. One whole turn leads
    // from `wide` to `near`, and eight parts of 0.125 make exactly one turn: eight back give
    // `wide`, eight forward give `near`. The sideways parts, 3 and then 4 in all, must change
    // nothing.
    const std::string wide = zoom({0, -20}, 1), near = zoom({0, 1}, 1);
    EXPECT_NE(near, wide);
    EXPECT_EQ(zoom({1, 0}, 3), near);
    EXPECT_EQ(zoom({0, -0.125f}, 8), wide);
    EXPECT_EQ(zoom({0.5f, 0.125f}, 8), near);
}

TEST_F(Hands, ChooseAsTheyAreMeantInTheGarageOffersAndQuestions) {
    Logic().ForceCompleteRevealChain(Mission("MISSION_01-004"));
    // The search includes inactive objects, as the panel may be switched off until it opens.
    World::FindFirst<UIGaragePanelView>(Search::IncludeInactive)->OpenGarage();
    Seconds(2.5f);
    ExpectSteps("UIGarageCategories.m_CurrentElementIndex");
    ExpectSteps("UIGarageParts.m_CurrentElementIndex", false);
    for (const char* list : {"Garage/Categories", "Garage/Parts"})
        ExpectOneLeads(list);
    Press("GarageInput/BackToGame");
    AwaitDriving();

    PopupManager::ShowList(PopupLayout::FastTravelList, "Stops", {{"One"}, {"Two"}, {"Three"}}, "Back", {}, 0);
    Seconds(0.7f);
    ExpectSteps("FastTravelList:UIPopupListView.m_ListSelected");
    Press("PopupInput/ChooseEast");
    AwaitDriving();
    Logic().ForceRevealMission(Mission("MISSION_02-001"));
    Panel().ShowCommission(Mission("MISSION_02-001"), [](bool) {});
    AwaitOpen();
    Seconds(1);
    ExpectTap("OfferPage/Buttons/Later", "UIJournalPanelView.IsOpen");
}

TEST_F(Hands, WorkTheTitleAndItsSettingsAsTheyAreMeant) {
    // Has to be set before the menu loads, so that the brightness setup already counts as done
    // when the title comes up.
    Prefs::SetInt(UIBrightnessSetupControl::SetupDoneKey, 1);
    Scenes::Load("Menu");
    Seconds(2);
    ExpectSteps("UIMainMenuPanelView.SelectedButton");
    ExpectTap("Column/Settings", "UIMainMenuPanelView.m_IsSettingsOpened");
    ExpectSteps("UISettingsButtonsContainer.m_CurrentElementId");
    // The part before the colon names the object whose component is read. The dropdown has to be
    // expanded before its first option can be tapped, and that option must differ from the
    // language shown, or its text wouldn't change.
    ExpectTap("Left/Language", "Left/Language:UISettings_Text_Dropdown.IsExpanded");
    ExpectTap("Option 0", "Left/Language/Value/Text:Text.text");
}

} // namespace
} // namespace test
