/*
 * Renders small scenes and examines their pixels, or records sprites into a Painter and counts
 * vertices, to check placement, text, the sprite atlas and vertical stacking. The canvas measures
 * 1920 units across, so on a screen 640 wide three units make one pixel. Several tests repeat a
 * step, because the later rounds must stay correct or cost less than the first.
 */
#include "engine/canvas/Painter.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Sprite.h"
#include "engine/canvas/layout/LayoutElement.h"
#include "engine/canvas/layout/VerticalLayout.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "engine/scene/Assets.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Counts pixels whose red lies within both bounds and whose green is below 60, so white doesn't
// count. Blue isn't looked at.
int CountRed(const Snapshot& picture, int least, int most = 255) {
    return int(std::ranges::count_if(picture.pixels, [=](const Snapshot::Pixel& pixel) {
        return pixel[0] >= least && pixel[0] <= most && pixel[1] < 60;
    }));
}

TEST(Canvas, PlacesByAnchorsOnAnyScreenAndFadesGroups) {
    TestGame game;
    game.Spawn(R"({"components": {"Canvas": {}, "Image": {"color": "000000"}}, "children": [
        {"components": {"OpacityGroup": {"alpha": 0.5}}, "children": [
            {"components": {"Image": {"color": "ff0000"}, "Rectangle": {"anchorMin": [1, 1], "anchorMax": [1, 1],
                "pivot": [1, 1], "anchoredPosition": [-30, -30], "sizeDelta": [300, 90]}}}]},
        {"active": false, "components": {"Image": {}}}]})");
    for (const int height : {360, 480}) {
        Screen::SetSize(640, height);
        const Snapshot picture = Rendering::TakeSnapshot();
        // 300 by 90 units are 100 by 30 pixels, and half of 255 is about 128, with a little room
        // for rounding.
        EXPECT_EQ(CountRed(picture, 126, 129), 100 * 30);
        // The margin of 30 units is 10 pixels: column 629 is the last inside, 630 the first
        // outside. Rows count from the bottom.
        EXPECT_NEAR(picture.At(629, height - 11)[0], 128, 1);
        EXPECT_EQ(picture.At(630, height - 10)[0], 0);
    }
}

TEST(Canvas, PicturesOfAThingThatKeepsToPixelsMoveTogether) {
    TestGame game;
    Rectangle& pin = *game.Spawn(R"({"components": {"Canvas": {}}, "children": [{"name": "Pin", "components": {
        "Rectangle": {"anchorMax": [0, 0], "sizeDelta": [90, 90], "keepsToPixels": true}, "Image": {"color": "0000ff"}},
        "children": [{"components": {
            "Rectangle": {"anchorMin": [0.28, 0.28], "anchorMax": [0.7, 0.7]}, "Image": {"color": "ff0000"}}}]}]})")
                          ->FindChild("Pin")
                          ->Get<Rectangle>();
    Screen::SetSize(640, 360);
    for (float shift = 0; shift < 3; shift += 0.25f) {
        pin.anchoredPosition = Vec2(300 + shift);
        const Snapshot picture = Rendering::TakeSnapshot();
        const auto firstOf = [&](int channel) {
            int x = 80;
            while (x < 120 && picture.At(x, 100)[channel] < 128)
                ++x;
            return x;
        };
        // The child starts 0.28 * 30 = 8.4 pixels in. Rounded by itself it would jitter: at a
        // shift of 0.75 the edges lie at 85.25 and 93.65, which round to 85 and 94, 9 apart.
        EXPECT_EQ(firstOf(0) - firstOf(2), 8) << shift;
    }
}

TEST(Canvas, TextIsSharpAtEverySizeAndCostsNoAllocationOnceSet) {
    TestGame game;
    game.Spawn(R"({"components": {"Canvas": {}, "Image": {"color": "000000"}}, "children": [{"components":
        {"Text": {"text": "HILL <sprite=Glyphs/pad_a>", "font": "Fonts/Heading", "fontSize": 96, "color": "ff0000"}}}]})");
    for (const auto& [width, leastSolidShare] : {std::pair{640, 0.65f}, {1920, 0.87f}}) {
        Screen::SetSize(width, width * 9 / 16);
        const Snapshot picture = Rendering::TakeSnapshot();
        // The share of nearly full red among all tinted pixels measures sharpness, as blurred
        // edges add only weak ones. Larger letters have relatively less edge, hence the higher bar
        // at 1920.
        EXPECT_GT(CountRed(picture, 240), CountRed(picture, 16) * leastSolidShare) << width;
    }
    Overlay overlay;
    // A first drawing does whatever is needed only once, so that the count below covers a repeated
    // one.
    Overlay::Drawing.Raise(overlay);
    overlay.Clear();
    const AllocationCount allocations;
    Overlay::Drawing.Raise(overlay);
    EXPECT_EQ(allocations.Get(), 0);
}

TEST(Canvas, WorldTextShowsInFrontOfACamera) {
    TestGame game;
    game.LoadScene(R"([{"position": [0, 0, -4], "components": {"Camera": {}}},
        {"components": {"Light": {"kind": "Sun"}}},
        {"components": {"WorldText": {}, "Text": {"text": "A雨", "font": "Fonts/Heading", "fontSize": 70,
                                                  "color": "ff0000"}}}])");
    game.Frames();
    EXPECT_GT(CountRed(Rendering::TakeSnapshot(), 100), 200);
}

TEST(Canvas, AFullAtlasIsEmptiedAndThePictureStaysWhole) {
    TestGame game;
    const Ref<Sprite> sprite = Assets::Load<Sprite>("Icons/gear");
    Painter painter(128);
    // Each new height needs a picture of its own, which soon fills so small an atlas, while the
    // one of 30 recurs and must still be drawn after an emptying.
    for (float height = 50; height < 60; ++height) {
        painter.Record(1, [&](Painter& it) {
            it.DrawSprite(*sprite, {}, height, k_White);
            it.DrawSprite(*sprite, {}, 30, k_White);
        });
        EXPECT_EQ(painter.Vertices().size(), 8);
    }
}

TEST(Canvas, APictureLargerThanAPageOfTheAtlasStaysWholeAndIsNotPaintedTwiceEachFrame) {
    TestGame game;
    const Ref<Sprite> gear = Assets::Load<Sprite>("Icons/gear"), wide = Assets::Load<Sprite>("Shapes/steps");
    Painter painter(128);
    // The first recording paints a second time, the next one of the same content only once.
    // Vertices of the abandoned painting must be gone: 24, not 48.
    for (const int paintings : {2, 1}) {
        int count = 0;
        painter.Record(1, [&](Painter& it) {
            ++count;
            for (float height = 90; height < 95; ++height)
                it.DrawSprite(*gear, {}, height, k_White);
            it.DrawSprite(*wide, {}, 90, k_White);
        });
        EXPECT_EQ(count, paintings);
        EXPECT_EQ(painter.Vertices().size(), 6 * 4);
    }
}

TEST(Canvas, AStrokeThatCannotBeReadIsNamed) {
    // The constructor itself parses, so a bad recipe fails before anything can draw it.
    for (const char* strokes : {"c 1 2", "q 1 2 3", "l 1 2 3 4 5", "c 1 2 3 x", "c 1 2 3; t 1 2 3"})
        EXPECT_THROW(SpriteRecipe{strokes}, std::invalid_argument) << strokes;
}

TEST(VerticalLayout, StacksActiveRowsAndGivesBackTheirHeightWhenAWishEnds) {
    TestGame game;
    const Ref<Object> list = game.Spawn(R"({"components": {"Canvas": {},
        "VerticalLayout": {"spacing": 20, "padding": {"left": 18, "top": 10, "bottom": 5}}}, "children": [
        {"components": {"Rectangle": {"sizeDelta": [0, 40]}, "LayoutElement": {"preferredHeight": 67}}},
        {"active": false, "components": {"Rectangle": {"sizeDelta": [0, 500]}}},
        {"components": {"Rectangle": {"pivot": [0, 1], "sizeDelta": [0, 50]}}}]})");
    const Ref<Rectangle> last = list->Children()[2]->Get<Rectangle>();
    game.Frames();
    // 10 of padding, 67 of the first row and 20 of spacing make 97; the inactive row adds neither
    // height nor spacing. The width is 1920 - 18.
    EXPECT_EQ(last->anchoredPosition, Vec2(18, -97));
    EXPECT_TRUE(Near(last->Size(), Vec2(1902, 50)));
    // A negative preferred height is no wish: the row returns to its own 40, which the 67 must not
    // have overwritten.
    list->FindInChildren<LayoutElement>()->preferredHeight = -1;
    game.Frames();
    EXPECT_EQ(list->Get<VerticalLayout>()->ContentHeight(), 10 + 40 + 20 + 50 + 5);
}

} // namespace
} // namespace test
