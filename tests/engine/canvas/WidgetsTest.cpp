/*
 * Builds small canvases from JSON, works them with console commands as a player would, and checks
 * what the widgets tell and where they end up. Show spawns the children under a black canvas, Do
 * runs a command and lets frames pass until it is over, and The fetches a component by the name of
 * its object. Clicks are counted in one shared member, which tests read and set back to zero
 * between steps. Positions in commands are canvas units, with the middle at 960, 540.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/pointer/PointerTrigger.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Dropdown.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/console/Console.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;

struct Widgets : testing::Test, TestGame {
    // A rectangle in the middle of its parent, as a member of "components".
    static std::string Box(int width, int height, int x = 0, int y = 0) {
        // Gives only the member, without a comma on either side, so the caller joins it to its
        // neighbours. Box(50, 50, 100) is a 50 by 50 rectangle 100 to the right of its parent's
        // middle.
        return R"("Rectangle": {"anchorMin": [0.5, 0.5], "anchorMax": [0.5, 0.5], "sizeDelta": [)" +
               Format("{}, {}], \"anchoredPosition\": [{}, {}]", width, height, x, y) + "}";
    }
    void Show(const std::string& children) {
        // The black image lies behind the children, so that in a snapshot whatever is bright comes
        // from them.
        Spawn(R"({"components": {"Canvas": {}, "Image": {"color": "000000"}}, "children": [)" + children + "]}");
        Frames();
    }
    void Do(std::string_view command) {
        Console::Run(command);
        // Runs at least one frame even for a command that is done at once, because the widgets
        // take up input in a frame.
        do
            Frames();
        while (Console::IsBusy());
    }
    template <class T>
    static Ref<T> The(std::string_view object) {
        // The result isn't checked, so the name must belong to an object in the scene, active or
        // not.
        return World::FindObject(object, Search::IncludeInactive)->Get<T>();
    }
    void CountClicks(std::string_view button) {
        The<Button>(button)->onClick.Subscribe([this] { ++clicks; });
    }

    int clicks = 0;
};

TEST_F(Widgets, AButtonIsClickedOnlyByAPressThatBeginsAndEndsOnItWhileNothingCoversOrDisablesIt) {
    Show(R"({"name": "Group", "components": {"OpacityGroup": {}}, "children": [
                {"name": "Go", "template": "interface/MainButton"}]},
            {"name": "Cover", "active": false, "components": {"Image": {}, "Mask": {"inverse": true, "shape": "Hole"}}},
            {"name": "Hole", "components": {)" +
         Box(50, 50, 100) + "}}");
    CountClicks("Go");
    const auto clicksOf = [&](std::initializer_list<const char*> commands) {
        for (const char* command : commands)
            Do(command);
        // Hands over the count and clears it, so that each expectation sees only its own commands.
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(clicksOf({"click Go", "tap Go"}), 2);
    // The first drag begins on the button and ends 400 beside it, the second begins there and ends
    // on the button; neither is a click.
    EXPECT_EQ(clicksOf({"point Go", "drag 400 0", "drag -400 0"}), 0);
    // A finger resting elsewhere doesn't keep a second one from clicking.
    EXPECT_EQ(clicksOf({"touch 1 100 100", "touch 2 Go", "lift 2", "lift 1"}), 1);
    EXPECT_EQ(clicksOf({"press keyboard CanvasSubmit 0"}), 0);
    The<Button>("Go")->takesSubmit = true;
    The<Button>("Go")->Select();
    EXPECT_EQ(clicksOf({"press pad CanvasSubmit"}), 1);

    // The cover's mask is inverse, so it is open just where Hole lies. A click at the middle of Go
    // meets the cover, while one at Hole passes through to Go.
    World::FindObject("Cover", Search::IncludeInactive)->SetActive(true);
    EXPECT_EQ(clicksOf({"click Go"}), 0);
    EXPECT_EQ(clicksOf({"click Hole"}), 1);
    The<OpacityGroup>("Group")->interactable = false;
    EXPECT_EQ(clicksOf({"click Hole"}), 0);
}

TEST_F(Widgets, TheSecondClickOfADoubleOneHitsNothingThatTheFirstOneHasBrought) {
    Show(
        R"({"name": "Below", "template": "interface/PlainButton"}, {"name": "Go", "template": "interface/PlainButton"})");
    CountClicks("Below");
    const Ref<Object> go = World::FindObject("Go");
    // Both buttons lie in the same place with Go on top. Hiding Go in its own click brings Below
    // under the pointer for the click that follows at once.
    The<Button>("Go")->onClick.Subscribe([go] { go->SetActive(false); });
    const std::vector<const char*> hands[] = {{"click Go", "click Below"},
                                              {"tap Go", "tap Below"},
                                              {"touch 1 9 9", "touch 2 Go", "lift 2", "lift 1", "tap Below"}};
    for (const auto& hand : hands) {
        go->SetActive(true);
        for (const char* command : hand)
            Do(command);
        EXPECT_EQ(clicks, 0) << hand[0];
        // After the pause Below has been there long enough, so both of the next clicks count,
        // although they follow closely on each other.
        Seconds(0.4f);
        Do(hand.back());
        Do(hand.back());
        EXPECT_EQ(std::exchange(clicks, 0), 2) << hand[0];
        // Keeps the last click of this hand from being taken for the first half of a double one in
        // the next.
        Seconds(0.4f);
    }

    int strokes = 0; // these it may take
    const Ref<PointerTrigger> drawn = World::FindObject("Below")->Add<PointerTrigger>();
    drawn->On(PointerTrigger::Moment::BeginDrag).Subscribe([&](const PointerEvent&) { ++strokes; });
    // The loop has left Go hidden. Here the second press comes just as soon, but as a drag it does
    // reach Below: one stroke and no click.
    go->SetActive(true);
    Do("click Go");
    Do("drag 0 200");
    EXPECT_EQ(std::pair(strokes, clicks), std::pair(1, 0));
}

TEST_F(Widgets, APressAndItsReleaseInOneFrameClick) {
    Show(R"({"name": "Go", "template": "interface/PlainButton"})");
    CountClicks("Go");
    VirtualPlayer::Touch(1, Canvas::ToScreen({960, 540}));
    // Both are queued before a frame runs, so the press is already over when the canvas first
    // hears of it.
    VirtualPlayer::Lift(1);
    Frames();
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, AScrollViewTakesTheDragFromItsButtonGlidesWhileTimeIsFrozenAndStopsAtItsEnd) {
    Show(R"({"name": "View", "components": {"Mask": {}, "Image": {}, "ScrollView": {"content": "View/Rows"}, )" +
         Box(500, 300) + R"(}, "children": [{"name": "Rows", "components": {"Rectangle":
             {"anchorMin": [0, 1], "pivot": [0.5, 1], "sizeDelta": [0, 1000]}},
         "children": [{"name": "Row", "components": {"Rectangle": {}, "Image": {}, "Button": {}}}]}]})");
    CountClicks("Row");
    // Wheel, drag and glide must therefore run on unscaled time.
    Clock::SetTimeScale(0);
    const Ref<ScrollView> view = The<ScrollView>("View");
    Do("click 960 200"); // masked
    Do("point View");
    Do("wheel -1");
    EXPECT_NEAR(view->content->anchoredPosition.y, 96, 0.01f);
    Do("drag 0 300 0.1");
    EXPECT_EQ(clicks, 0);
    // The drag covers 300 units in 0.1 seconds and leaves the content moving when it is let go.
    EXPECT_GT(view->velocity.y, 500);
    Seconds(2);
    // The rows are 1000 high in a view of 300, so 700 is the furthest they can go, and half of
    // that is 350 below.
    EXPECT_NEAR(view->content->anchoredPosition.y, 700, 0.1f);
    EXPECT_EQ(view->velocity, Vec2(0));
    view->SetVerticalPosition(0.5f);
    EXPECT_NEAR(view->content->anchoredPosition.y, 350, 0.1f);

    std::vector<std::string> heard;
    // With a drag handler on the row itself, the row takes the drag instead of the view, so its
    // button isn't robbed of the click.
    const Ref<PointerTrigger> trigger = World::FindObject("Row")->Add<PointerTrigger>();
    trigger->On(PointerTrigger::Moment::EndDrag).Subscribe([&](const PointerEvent&) { heard.push_back("end"); });
    Do("point View");
    Do("drag 0 100");
    EXPECT_THAT(heard, ElementsAre("end"));
    EXPECT_EQ(clicks, 1) << "who takes the drag itself still gets the click";
}

TEST_F(Widgets, ASliderFollowsThePointerInStepsAndTellsOnlyOfChanges) {
    Show(R"({"name": "Bar", "components": {"Image": {}, "Slider": {"maxValue": 10, "wholeNumbers": true,
             "fillRect": "Bar/Fill"}, )" +
         Box(1000, 50) + R"(},
             "children": [{"name": "Fill", "components": {"Rectangle": {}}}]})");
    std::vector<float> values;
    The<Slider>("Bar")->onValueChanged.Subscribe([&](float value) { values.push_back(value); });
    // The bar spans 460 to 1460, so 1250 is at 7.9 of 10 and rounds to 8. The drag passes 9 and
    // goes on beyond the end, where the value stays at 10 and nothing more is told.
    Do("click 1250 540");
    Do("drag 600 0");
    The<Slider>("Bar")->SetValueWithoutNotice(2.5f);
    EXPECT_THAT(values, ElementsAre(8, 9, 10));
    // The silent 2.5 is rounded to 2 and still moves the fill: 2 of 10 on a bar of 1000 is 200. It
    // isn't among the values heard.
    EXPECT_NEAR(The<Rectangle>("Fill")->Size().x, 200, 0.01f);
}

TEST_F(Widgets, ADropdownsListLiesAboveLaterSiblingsAndAPressBesideItOnlyClosesIt) {
    Show(R"({"name": "Choice", "components": {"Image": {}, "Dropdown": {"options": ["a", "b", "c"],
                 "listTemplate": "Choice/List"}, )" +
         Box(300, 80, 0, 300) + R"(}, "children": [
                {"name": "List", "active": false, "components": {"VerticalLayout": {}, )" +
         Box(300, 300, 0, -200) + R"(}, "children": [{"components": {"Toggle": {}, "Image": {}, )" + Box(0, 100) +
         R"(}, "children": [{"components": {"Text": {}}}]}]}]},
            {"name": "Go", "template": "interface/PlainButton"})");
    CountClicks("Go");
    const Ref<Dropdown> choice = The<Dropdown>("Choice");
    // By the boxes above, the list spans 810 to 1110 across and 490 to 790 up, so its third row is
    // centred on 540, right over Go. The second place is 50 beyond its right edge and has to leave
    // the value at 2.
    for (const char* place : {"click \"Option 2\"", "click 1160 540"}) {
        Do("click Choice");
        EXPECT_TRUE(choice->IsExpanded());
        Do(place);
        EXPECT_FALSE(choice->IsExpanded());
        EXPECT_EQ(choice->Value(), 2);
    }
    EXPECT_EQ(clicks, 0);
}

TEST_F(Widgets, NestedLayoutsSettleInOneFrameAndThenRest) {
    Show(R"({"name": "Pill", "template": "interface/Hints", "children": [
                {"name": "A", "template": "interface/Hint", "components": {"TranslatedText": null, "Text": {"text": "Go"}}},
                {"name": "Grid", "components": {"Rectangle": {}, "ContentFitter": {"fitsWidth": true, "fitsHeight": true},
                    "GridLayout": {"columns": 2, "cellSize": [30, 20], "spacing": [10, 4]}}, "children": [
                    {"components": {"Rectangle": {}}}, {"components": {"Rectangle": {}}},
                    {"name": "Third", "components": {"Rectangle": {}}}]}]})");
    const Ref<Text> text = The<Text>("A");
    text->text = "A longer hint";
    Frames();
    const Rect pill = The<Rectangle>("Pill")->CanvasRect();
    // The grid's share is 70: two cells of 30 and the 10 between them.
    EXPECT_NEAR(pill.Size().x, 28 + text->PreferredWidth() + 40 + 70 + 28, 0.01f);
    // The third cell begins the second row, so its left edge is the grid's own: 70 plus the 28 at
    // the end of the pill makes 98.
    EXPECT_LT(Distance(The<Rectangle>("Third")->CanvasRect().min, Vec2(pill.max.x - 98, 46)), 0.01f);

    const int actions = Layout::ActionCount();
    const AllocationCount allocations;
    // Nothing has changed since the last frame, so a further refresh must neither allocate nor do
    // any layout action.
    Layout::RefreshAll();
    EXPECT_EQ(allocations.Get(), 0);
    EXPECT_EQ(Layout::ActionCount(), actions);

    Canvas::SetReadFromTheRight(true);
    // Read without a frame in between, so the mirrored places must be right as soon as they are
    // asked for.
    EXPECT_NEAR(The<Rectangle>("A")->CanvasRect().max.x, pill.max.x - 28, 0.01f);
}

TEST_F(Widgets, MasksAndFillsLeaveTheRightShareOfAnImage) {
    // A radius of 999 is more than half of the 600 wide box, which turns the mask into a circle,
    // and a circle covers a quarter of pi of its square.
    const std::pair<const char*, float> cases[] = {
        {R"("Image": {"fill": "Horizontal", "fillAmount": 0.25})", 0.25f},
        {R"("Image": {"fill": "Radial", "fillAmount": 0.125})", 0.125f},
        {R"("Image": {"fill": "Radial", "fillAmount": 1, "fillArc": 270, "fillStartAngle": 45})", 0.75f},
        {R"("Image": {"fill": "Radial"})", 1},
        {R"("Image": {"mesh": [[0, 0], [1, 0], [1, 1]]})", 0.5f},
        {R"("Image": {}, "Mask": {"cornerRadius": 999})", k_Pi / 4},
        {R"("Image": {}, "Mask": {"cornerRadius": 999, "inverse": true})", 1 - k_Pi / 4}};
    Screen::SetSize(320, 180);
    for (const auto& [components, share] : cases) {
        // Clears away the last case, whose image would otherwise add to the sum.
        LoadScene("[]");
        Show(R"({"components": {)" + Box(600, 600) + ", " + components + "}}");
        double white = 0;
        for (const Snapshot::Pixel& pixel : Rendering::TakeSnapshot().pixels)
            white += pixel[0] / 255.0;
        // At 320 by 180 the canvas is shown at a sixth of its size, so the box covers 100 by 100
        // pixels. Summing brightness instead of counting pixels lets half covered edges count in
        // part.
        EXPECT_NEAR(white / (100 * 100), share, 0.015) << components;
    }
}

TEST_F(Widgets, ABarFillsTheWayOneReads) {
    Screen::SetSize(320, 180);
    Show(R"({"components": {"Rectangle": {"mirroring": "WithLanguage"},
             "Image": {"fill": "Horizontal", "fillAmount": 0.25}}})");
    // Row 90 is the middle of the screen. A quarter of 320 is 80, so of the two columns tested, 10
    // and 310, the fill reaches just one.
    const auto isWhiteAt = [](int x) { return Rendering::TakeSnapshot().At(x, 90)[0] > 128; };
    EXPECT_TRUE(isWhiteAt(10) && !isWhiteAt(310));
    Canvas::SetReadFromTheRight(true);
    Frames();
    EXPECT_TRUE(!isWhiteAt(10) && isWhiteAt(310));
}

} // namespace
} // namespace test
