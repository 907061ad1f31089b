/*
 * Loads a label with one deliberate fault, lets the inspect command look through languages and
 * screens, and expects the fault to be named once with its language. Afterwards the player's
 * language and screen width must be as before.
 */
#include "engine/console/Console.h"
#include "engine/platform/Screen.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/localisation/TranslatedText.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(Inspect, NamesWhatIsWrongInAnyLanguageAndPutsLanguageAndScreenBack) {
    // Components that spoil the label, and the report expected. The small rectangle is reported
    // for German, the other two faults for English.
    const std::pair<const char*, const char*> cases[] = {
        {R"("TranslatedText": {"ExtraPrefix": "##NO_GLYPH "})", "(en) shows a key or a tag"},
        {R"("Rectangle": {"sizeDelta": [-1750, -1040]})", "(de) doesn't fit"},
        {R"("Rectangle": {"anchoredPosition": [-50, 0]})", "(en) is cut off"}};
    for (const auto& [components, fault] : cases) {
        TestGame game;
        game.LoadScene(std::string(R"([{"template": "SceneSystems"}, {"components": {"Canvas": {}}, "children": [
            {"name": "Label", "template": "interface/Label", "components": {)") +
                       components + "}}]}]");
        World::FindObject("Label")->Get<TranslatedText>()->UpdateKeys("SETTINGS_KEEP");
        game.Frames(5);
        // Noted before the command runs, because it changes both while it works.
        const int width = Screen::Width();
        const std::string language = Core::GameSetup::Setup()->SelectedLanguageCode;
        Console::Run("inspect label.png");
        // The inspection takes many frames; reading the log or the settings sooner would catch it
        // halfway.
        ASSERT_TRUE(game.RunUntil([] { return !Console::IsBusy(); }));
        EXPECT_EQ(game.log.Take(fault), 1);
        EXPECT_EQ(Screen::Width(), width);
        EXPECT_EQ(Core::GameSetup::Setup()->SelectedLanguageCode, language);
    }
}

} // namespace
} // namespace test
