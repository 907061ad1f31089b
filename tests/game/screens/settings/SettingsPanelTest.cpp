/*
 * Operates the settings panel through the calls that its input would make and compares the stored
 * GameSetup with the choices. The fixture loads the panel's templates, adds three lists, and hands
 * the right-hand side to the panel's Init before a test may show it. Choices take effect as soon
 * as they are submitted, and BackButton closes an open list first and then the panel.
 */
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Dropdown.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/platform/Prefs.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"
#include "game/screens/settings/UISettingsDropDownList.h"
#include "game/session/StoryMode.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using Core::GameSetup;

// The shipped panel, and with it the lists that it doesn't carry.
struct SettingsPanel : testing::Test, TestGame {
    SettingsPanel() {
        // Builds the JSON of one row. "Display" becomes an object of that name with the component
        // UISettingsDisplayDropDown, whose m_DropDown refers to the row itself.
        const auto row = [](const std::string& name) {
            return R"({"name": ")" + name +
                   R"(", "template": "interface/settings/ChoiceRow", "components": {"UISettings)" + name +
                   R"(DropDown": {"m_DropDown": "."}}})";
        };
        LoadScene(R"([{"template": "SceneSystems"}, {"name": "Page", "components": {"Canvas": {}}, "children": [
            {"template": "interface/settings/Left"}, {"name": "Right", "template": "interface/settings/Right",
             "children": [)" +
                  row("Resolution") + "," + row("FullScreenMode") + "," + row("Display") + "]}]}]");
        Frames(10);
        panel = World::FindFirst<UISettingsButtonsContainer>();
        panel->Init(World::FindObject("Right", Search::IncludeInactive)->Get<Rectangle>());
    }
    // Finds a list by its object's name, also on a hidden tab, and returns null if there is none.
    // Open dereferences the result, so it needs a name that exists.
    static Ref<Dropdown> List(std::string_view row) {
        const auto lists = World::FindObject("Page")->FindAllInChildren<Dropdown>(Search::IncludeInactive);
        const auto found = std::ranges::find(lists, row, [](Ref<Dropdown> list) { return list->Name(); });
        return found == lists.end() ? nullptr : *found;
    }
    void Open(std::string_view row) {
        panel->SelectElement(List(row)->Get<UISettingsElementBase>()->ElementIndex());
        panel->SubmitCurrentElement();
    }
    // The first submit, in Open, unfolds the list; the second takes the option and folds it again.
    void Choose(std::string_view row, int option) {
        Open(row);
        panel->CurrentElement().As<UISettingsDropDownList>()->SelectOption(option);
        panel->SubmitCurrentElement();
        Frames(2);
    }

    Ref<UISettingsButtonsContainer> panel;
};

TEST_F(SettingsPanel, EveryListStoresItsChoiceAndBackUndoesThemAll) {
    // A resolution that no real list offers makes any choice recognisable as larger than 1. It is
    // set before the record is taken, so going back has to restore it too.
    GameSetup::SetResolution(1, 1);
    const std::string before = WriteRecord(*GameSetup::Setup());
    panel->Show();
    // 99 lies beyond the end of the lists and ends up as their last option, for instance "ja" for
    // the language. Quality alone gets an option by number.
    for (const char* row : {"Language", "Assist", "Mode", "Quality", "FrameRate", "Resolution", "FullScreenMode"})
        Choose(row, std::string_view(row) == "Quality" ? 2 : 99);
    const Core::GameSetupData now = *GameSetup::Setup();
    EXPECT_EQ(std::tuple(now.SelectedLanguageCode, now.DrivingAssist, now.QualityLevel, now.FPS, now.FullScreenMode),
              std::tuple("ja", true, 2, -1, 2));
    EXPECT_GT(now.ResolutionX, 1);
    EXPECT_TRUE(StoryMode::IsEnabled());
    // Language was chosen first, and the other list's labels have to follow at once, while the
    // language names stay in their own languages.
    EXPECT_EQ(List("Assist")->options[1], "オン");
    EXPECT_THAT(List("Language")->options, testing::IsSupersetOf({"English", "Deutsch"}));

    int closings = 0;
    panel->ClosePanelRequested.Subscribe([&] { ++closings; });
    // A list is unfolded on purpose, so that the first BackButton only folds it and the second
    // asks for the panel to be closed.
    Open("Mode");
    panel->BackButton();
    EXPECT_EQ(closings, 0);
    panel->BackButton();
    EXPECT_EQ(closings, 1);
    EXPECT_TRUE(Prefs::IsSaved());
    // Comparing the whole record as text also catches fields that the choices above don't name.
    EXPECT_EQ(WriteRecord(*GameSetup::Setup()), before);
    EXPECT_FALSE(StoryMode::IsEnabled());
}

TEST_F(SettingsPanel, ShowingThemChangesNoValueThatLiesBetweenTheirSteps) {
    // These values fall between the steps that the controls can show. A control that wrote back
    // its rounded position on being shown would change them, so the comparison below is exact.
    GameSetup::SetBrightnessValue(0.65f);
    GameSetup::SetFPS(45);
    const int shownRate = List("FrameRate")->Value();
    panel->Show();
    // Goes to another tab as well, since its controls are filled when they appear.
    panel->ChangeSettingsTab();
    Frames(3);
    EXPECT_EQ(GameSetup::Setup()->Brightness, 0.65f);
    EXPECT_EQ(GameSetup::Setup()->FPS, 45);
    EXPECT_EQ(List("FrameRate")->Value(), shownRate);
}

TEST_F(SettingsPanel, ALongListScrollsToItsSelectionAndADisplayThatIsMissingIsNotChosen) {
    // Replaces the options with 25 entries, more than fit, so that the open list has to scroll.
    List("Display")->options.assign(25, "Display");
    panel->Show();
    Open("Display");
    for (int step = 0; step < 12; ++step)
        panel->SelectNextElement();
    Frames();
    const Ref<ScrollView> view = World::FindObject("Open list")->Get<ScrollView>();
    // Twelve steps down must have moved the content by 7 * 96 = 672 units.
    EXPECT_NEAR(view->content->anchoredPosition.y, 7 * 96, 0.1f);
    EXPECT_LE(view->viewport->Size().y, view->Get<Rectangle>()->Size().y);
    panel->SubmitCurrentElement();
    // Submitting entry 12 must not be stored, because there is no such display; the setting stays
    // 0.
    EXPECT_EQ(GameSetup::Setup()->Display, 0);
}

} // namespace
} // namespace test
