/*
 * Feeds small semicolon tables and made-up project folders to TextCheck and reads its complaints
 * from the game's log. CheckRows looks at the cells of a row, CheckUses looks for keys that
 * sources name and the table lacks. The last test spoils the real table and lets ContentCheck find
 * it.
 */
#include "game/localisation/TextCheck.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The note column holds the place that complaints begin with, so a row noted a.csv:7 is reported
// as a.csv:7.
TextCheck CheckOf(const std::string& rows) {
    return {"key;data;note;en;ja\n" + rows, *Assets::LoadAll<TranslationKeyCollection>().at(0)};
}

TEST(TextCheck, NamesWhatIsWrongWithACell) {
    // Cells are English, then Japanese. A lone space counts as no text.
    const std::pair<std::string, std::string> cases[] = {
        {"Yes;", "ja has no text"},
        {" ;はい", "en has no text"},
        {"Yes;はい\U000F0000", "ja has the letter \U000F0000 (U+F0000), which no font has"},
        {"##KEY_W or ##KEY_S;##KEY_W か ##KEY_A", "ja has other tags than the English text"},
        {"<size=80%>Yes</size>;<size=80%>はい", "ja has other tags than the English text"},
        {"{0} of {1};{0}", "ja has other tags than the English text"}};
    TestGame game;
    for (const auto& [cells, complaint] : cases) {
        CheckOf("YES;;a.csv:7;" + cells).CheckRows();
        EXPECT_THAT(game.log.TakeErrors(), ElementsAre("a.csv:7: YES in " + complaint));
    }
    // Both languages agree here, so the unknown tag itself is reported, once for each cell.
    CheckOf("YES;;a.csv:7;##KEY_WW;##KEY_WW").CheckRows();
    EXPECT_EQ(game.log.Take("has the tag ##KEY_WW, which is no button's"), 2);
    // Tags may change their order. A < before a space opens no tag, and a no-break space ends one.
    CheckOf("YES;;a.csv:7;##KEY_W, not ##KEY_S < 3;##KEY_S\u00A0ではなく##KEY_W。").CheckRows();
    EXPECT_THAT(game.log.TakeErrors(), IsEmpty());
}

TEST(TextCheck, NamesTheKeysThatAreUsedAndMissing) {
    TestGame game;
    TemporaryFolder project;
    WriteFile(project.path / "game/Menu.cpp", R"(Show("MENU_QUIT", "SAVE_SLOT", "MENU_" + name); // "MENU_EXAMPLE"
        constexpr auto k_Labels = {"MENU_QUIT", "MENU_PLAY"};
        LocalText::Of("Mneu_Quit");)");
    WriteFile(project.path / "content/templates/Menu.json", R"({"name": "POI_BARN", "DialogId": "DIAL_A", "list": [
        {"TextForGamepad": "MENU_QUIT", "TextForTouch": "", "TextForMouse": "Quit"},
        {"call": "UpdateKeys", "with": "MENU_LEAVE"}]})");
    // DIAL_A_00 is enough for the DialogId DIAL_A. Empty cells do not matter, as only CheckUses
    // runs.
    CheckOf("DIAL_A_00;;;;\nMENU_QUIT;;;;").CheckUses(project.path);
    EXPECT_THAT(game.log.TakeErrors(), ElementsAre("game/Menu.cpp:2: there is no text \"MENU_PLAY\"",
                                                   "game/Menu.cpp:3: there is no text \"Mneu_Quit\"",
                                                   "content/templates/Menu.json:2: there is no text \"Quit\"",
                                                   "content/templates/Menu.json:3: there is no text \"MENU_LEAVE\""));
}

TEST(TextCheck, IsPartOfTheContentCheck) {
    TestGame game;
    std::string& table = Assets::Load<TextAsset>("Translations")->text;
    // The reference changes the loaded asset itself, which ContentCheck then reads.
    table = ReplaceAll(ReplaceAll(table, "\nKILL_POPUP_FALL;", "\nKILL_POPUP_FELL;"), ";読み込み中;", ";;");
    ContentCheck::Run();
    EXPECT_THAT(game.log.TakeErrors(),
                ElementsAre(testing::MatchesRegex("content/text/interface.csv:[0-9]+: LOADING in ja has no text"),
                            testing::MatchesRegex("game/.*:[0-9]+: there is no text \"KILL_POPUP_FALL\"")));
}

} // namespace
} // namespace test
