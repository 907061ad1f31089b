/*
 * Checks the components that adapt the interface to the device in use: pictures of buttons change
 * with it, and lists and buttons grow for touch. The fixture begins on a phone with a gamepad, and
 * PickUp forces another device and runs a frame so that the components can react. Objects are
 * built from small pieces of JSON, and a helper in each test reads back what is shown, so that a
 * switch there and back can be compared.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/WorldSprite.h"
#include "engine/canvas/layout/LayoutElement.h"
#include "game/input/InputController.h"
#include "tests/support/TestHub.h"

namespace test {
namespace {

using enum InputController::InputDeviceType;

struct InputAdjusterTest : testing::Test, TestHub {
    InputAdjusterTest() : TestHub(Profile::Phone) { PickUp(Gamepad); }

    void PickUp(InputController::InputDeviceType device) {
        InputController::ForceDetectedDevice(device);
        Frames();
    }
};

TEST_F(InputAdjusterTest, GlyphsFollowTheDeviceAndComeBackAfterTouch) {
    // The three sprites share one drawing and differ in name, which is what the test compares.
    AddAssets(
        R"({"pad": {"type": "Sprite", "strokes": "p 20 12 50 32 20 52"}, "ps": {"like": "pad"}, "key": {"like": "pad"}})");
    const auto hint = Spawn(R"({"components": {"Rectangle": {}, "Image": {},
        "UIInputAdjusterImage": {"m_GamepadImage": "pad", "m_GamepadPSImage": "ps", "m_KeyboardImage": "key"}}})");
    const auto sign = Spawn(R"({"components": {"WorldSprite": {},
        "UIInputAdjusterSprite": {"m_GamepadImage": "pad", "m_KeyboardImage": "key"}}})");
    const auto caption = Spawn(R"({"components": {"Text": {"text": "Go"}, "UIInputController": {},
        "UIInputAdjusterTextWithImages": {"m_GamepadImageId": "pad", "m_KeyboardImageId": "key"}}})");
    // The two kinds hide differently: the image's object is made inactive, while the sprite in the
    // world is taken away. Both read as "-".
    const auto shown = [&] {
        const Ref<Sprite> inWorld = sign->Get<WorldSprite>()->sprite;
        return (hint->IsActive() ? hint->Get<Image>()->sprite->Name() : "-") + " " + (inWorld ? inWorld->Name() : "-");
    };
    EXPECT_EQ(shown(), "pad pad");
    // The sign has no PlayStation picture and keeps the general one; the same happens to both with
    // the Switch glyphs.
    InputController::DebugPadGlyphs("ps");
    EXPECT_EQ(shown(), "ps pad");
    InputController::DebugPadGlyphs("switch");
    EXPECT_EQ(shown(), "pad pad");
    PickUp(Touch);
    EXPECT_EQ(shown(), "- -");
    // The mouse shares the keyboard's pictures, and both kinds must find their way back from being
    // hidden.
    PickUp(Mouse);
    EXPECT_EQ(shown(), "key key");
    EXPECT_EQ(caption->Get<Text>()->text, "Go"); // a text picks its glyphs itself
}

TEST_F(InputAdjusterTest, ListsAndButtonsGrowForTouchAndReturnToWhatWasAuthored) {
    // The row is inactive from the start, and has to be resized all the same.
    const auto list = Spawn(R"({"components": {"Rectangle": {"sizeDelta": [300, 500]}, "VerticalLayout": {},
                                               "UIInputAdjusterButtonList": {}},
                                "children": [{"active": false, "components": {"Rectangle": {}, "Text": {}}}]})");
    const auto button = Spawn(R"({"components": {"Rectangle": {"sizeDelta": [80, 40]}, "Text": {"maxFontSize": 31},
                                      "UIInputAdjusterTouchButton": {"m_TouchSizeDelta": [160, 90],
                                                                     "m_TouchBackgrounds": ["Plate"]}},
                                  "children": [{"name": "Plate"}]})");
    // The row was authored without a layout element, so the list must have given it one before
    // this reads it.
    const auto measures = [&] {
        const Ref<Object> row = list->Children()[0];
        return std::tuple(list->Get<Rectangle>()->sizeDelta.x, row->Get<LayoutElement>()->preferredHeight,
                          row->Get<Text>()->fontSize, button->Get<Rectangle>()->sizeDelta.y,
                          button->Get<Text>()->fontSize, button->FindChild("Plate")->IsActive());
    };
    PickUp(Touch);
    // For touch the list widens from 300 to 470 and the button takes its authored touch height of
    // 90.
    EXPECT_THAT(measures(), testing::FieldsAre(470, 67, 56, 90, 48, true));
    PickUp(Gamepad);
    // A preferred height of -1 leaves the row's height to the layout again, and the button's text
    // is back at its maximum of 31.
    EXPECT_THAT(measures(), testing::FieldsAre(300, -1, 36, 40, 31, false));
}

} // namespace
} // namespace test
