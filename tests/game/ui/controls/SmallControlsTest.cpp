/*
 * Checks small interface components by putting them into a running scene and reading what they did
 * to it. The first test places several side by side in one scene and looks at them in turn. The
 * second uses the game that TestJournal sets up, where a navigation button can stop and resume
 * driving and lead to the garage.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "game/devtools/UINavigationUtility.h"
#include "game/foundation/settings/GameSetup.h"
#include "tests/support/TestJournal.h"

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
        // German has a sprite of its own. Japanese has none and comes second, so it also shows
        // that the sign goes back to its first sprite.
        Core::GameSetup::SetLanguageCode(language);
        game.Frames(2);
        EXPECT_EQ(World::FindObject("Sign")->Get<Image>()->sprite->Name(), sprite);
    }

    // The pointer has to be over the rows before the wheel turns. The rows lie in front and pass
    // the scroll on to the ScrollView around them, which is unbounded and so lets them leave their
    // place.
    Console::Run("point 900 500");
    Console::Run("wheel -1");
    game.Frames(2);
    EXPECT_GT(World::FindObject("Rows")->Get<Rectangle>()->anchoredPosition.y, 0);
}

TEST(SmallControls, ADevelopersButtonOpensTheGarageAndSwitchesPanels) {
    TestJournal game;
    // In the first test a garage button without GarageCheats could not be found; with the flag set
    // here it has to stay active.
    const Ref<Object> button = game.Spawn(R"({"components": {"GarageCheats": {"m_IsGarageButtonVisible": true},
                                                             "UINavigationUtility": {"m_IsGarageButton": true}}})");
    game.Frames(2);
    ASSERT_TRUE(button->IsActive());
    UINavigationUtility& navigation = *button->Get<UINavigationUtility>();
    navigation.SwitchCanvas(UIViewType::None);
    EXPECT_FALSE(game.IsDriving() || game.IsShown("Panels/Display"));
    navigation.SwitchCanvas(UIViewType::Gameplay);
    EXPECT_TRUE(game.IsDriving() && game.IsShown("Panels/Display"));
    navigation.SwitchToGarage();
    EXPECT_TRUE(game.RunUntil([] { return InputController::ActiveInput() == InputType::Garage; }));
}

} // namespace
} // namespace test
