#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "game/foundation/settings/GameSetup.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(SmallControls, EachDoesItsOneThing) {
    TestGame game;
    game.LoadScene(R"([{"template": "SceneSystems"}, {"components": {"Canvas": {}}, "children": [
        {"name": "Sign", "components": {"Image": {"sprite": "Icons/sun"}, "UI_OverrideTranslationImage":
            {"m_OverridenTranslations": [{"Language": "German", "Sprite": "Icons/gem"}]}}},
        {"name": "Elsewhere", "components": {"PlatformVisibilityController": {"m_AndroidIsVisible": false}}},
        {"name": "ToGarage", "components": {"UINavigationUtility": {"m_IsGarageButton": true}}},
        {"name": "Dots", "components": {"Text": {}, "UILoaderView": {}}},
        {"components": {"ScrollView": {"content": "./Rows", "isBounded": false}}, "children": [{"name": "Rows",
            "components": {"Rectangle": {}, "Image": {}, "PassScrollToParent": {}}}]}]}])");
    game.Seconds(3);
    EXPECT_FALSE(World::FindObject("Elsewhere"));
    EXPECT_FALSE(World::FindObject("ToGarage"));
    EXPECT_EQ(World::FindObject("Dots")->Get<Text>()->text, "Loading...");

    for (const auto& [language, sprite] : {std::pair("de", "Icons/gem"), {"ja", "Icons/sun"}}) {
        Core::GameSetup::SetLanguageCode(language);
        game.Frames(2);
        EXPECT_EQ(World::FindObject("Sign")->Get<Image>()->sprite->Name(), sprite);
    }

    Console::Run("point 900 500");
    Console::Run("wheel -1");
    game.Frames(2);
    EXPECT_GT(World::FindObject("Rows")->Get<Rectangle>()->anchoredPosition.y, 0);
}

} // namespace
} // namespace test
