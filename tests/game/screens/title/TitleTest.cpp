/*
 * Starts the game in German with a heading font whose family doesn't exist, and checks that the
 * title is still translated and drawn. Language and font have to be changed before the Menu scene
 * loads, and the picture is taken once the fade is over.
 */
#include "engine/canvas/Font.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Rendering.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(Title, IsShownInTheDevicesLanguageAlsoWithoutItsFont) {
    TestGame game;
    game.options.language = "de_DE";
    game.Restart();
    Assets::Load<Font>("Fonts/Heading")->family = "Gone";
    Prefs::SetInt("BrightnessSetupDone", 1);
    Scenes::Load("Menu");
    game.Seconds(0.1f);
    // A remaining fade would tint the pixels, and the search for one exact colour would fail.
    ASSERT_TRUE(game.RunUntil(
        [] { return World::FindObject("Fade", Search::IncludeInactive)->Get<OpacityGroup>()->alpha == 0; }));
    const Snapshot picture = Rendering::TakeSnapshot();

    EXPECT_EQ(game.log.Take("Gone"), 1);
    EXPECT_EQ(World::FindObject("Menu/Story")->Get<Text>()->text, "Vor dem Regen");
    const Snapshot::Pixel accent{0xf0, 0x62, 0x3e, 0xff}; // of the name's second line
    // Only exact matches count, so blended edges of letters don't. In a picture of 1920 by 1080
    // more than 4147 pixels would be needed.
    EXPECT_GT(std::ranges::count(picture.pixels, accent), picture.pixels.size() / 500);
}

} // namespace
} // namespace test
