// The texts that come in long lists, each in its place on the screen. Drive files inspect the screens' own texts.
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/screen/PackageDetails.h"
#include "game/devtools/drivers/ShownTexts.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/MedalsDatabase.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/lists/UIGarageParts.h"
#include "game/truck/parts/CarPart.h"
#include "game/truck/parts/CarPartsCollection.h"
#include "game/ui/prompts/PromptNotification.h"
#include "tests/support/TestPoints.h"

#include <regex>

namespace test {
namespace {

// The parameter is the code of a language.
class TextsFit : public testing::TestWithParam<const char*>, public TestPoints {
protected:
    // Runs before the test body, so the screens a test opens are already in the language under
    // test.
    TextsFit() { TranslationManager::SetLanguageId(GetParam()); }

    // Searches anywhere in the key, so a pattern needs its own ^ to mean a beginning. The keys
    // come from the English dictionary. Finding none fails the test, or a renamed prefix would
    // leave a loop with nothing to check.
    static Names Keys(const char* pattern) {
        Names keys;
        TranslationTable table = TranslationTable::Load();
        const std::regex wanted(pattern);
        for (const auto& [key, text] : table.languagesToDictionaries[Language::English])
            if (std::regex_search(key, wanted))
                keys.push_back(key);
        EXPECT_FALSE(keys.empty()) << pattern;
        return keys;
    }
    static const std::vector<CarPart>& Parts() { return Assets::LoadAll<CarPartsCollection>().at(0)->CarParts; }

    // Lets the game run before it looks, so a text that was just set or is still moving in has
    // time to settle. A fault is noted under the given name and the test goes on to the next text.
    void Proofread(const std::string& what, float secondsToSettle = 0.05f) {
        Seconds(secondsToSettle);
        EXPECT_EQ(ShownTexts::Faults(GetParam()), "") << what;
    }
    // Answers the popup after reading it, so that the next one can come up. If none appears, the
    // assertion leaves only this helper, and the caller's loop goes on.
    void ProofreadPopup(const std::string& what, std::string_view answer = "PopupInput/Accept") {
        ASSERT_TRUE(RunUntil(PopupManager::IsShowing)) << what;
        Proofread(what, 0.5f);
        Press(answer, 0.4f);
    }
};

TEST_P(TextsFit, OffersAndPages) {
    for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions()) {
        Logic().ForceCompleteRevealChain(mission);
        Logic().ForceRevealMission(mission);
        Panel().ShowCommission(mission, [](bool) {});
        AwaitOpen();
        Proofread(mission->MissionId, 0.9f);
        Press("MenuInput/Accept", 0.2f);
        // Some missions bring up advice once they are accepted. It has to be answered before the
        // wait for driving.
        if (PopupManager::IsShowing())
            ProofreadPopup("advice-" + mission->MissionId, "PopupInput/ChooseNorth");
        AwaitDriving();
    }
    for (const Ref<CollectibleConfig> page : Logic().GetCollectiblesInJournalOrder()) {
        Logic().SetCollectibleFound(page);
        Open(UIJournalViewType::Collectibles);
        EXPECT_EQ(TextOf("Finds/Title"), LocalText::Of(page->Title).text);
        Proofread(page->CollectibleId);
        // Compares the laid-out heights, as a description can be whole and still be taller than
        // the area it is read in.
        const auto height = [](const char* part) { return World::FindObject(part)->Get<Rectangle>()->Size().y; };
        EXPECT_LE(height("Finds/Reading/Description"), height("Finds/Reading")) << page->CollectibleId;
        Press("MenuInput/BackToGame", 0.2f);
        AwaitDriving();
    }
}

TEST_P(TextsFit, TheClocksOfALongJob) {
    Reveal("MISSION_04-002");
    StoryWalker::Take("Contractor_Ada");
    ASSERT_EQ(ActiveMissionId(), "MISSION_04-002");
    // Marks the tutorial bubbles as shown, so that none comes up during the long drive.
    for (const std::string& bubble : Keys("^TUT_"))
        TutorialManager::MarkTutorialShown(bubble);
    // 71 seconds are 1m 11s. The pattern below takes 1m 10s to 1m 19s, which leaves room for the
    // time the other steps need, and its slash stands between the time passed and the limit.
    Proofread("on the road", 71);
    Open(UIJournalViewType::Missions);
    Proofread("in the journal");
    EXPECT_THAT(MedalsDatabase::GetStatusText(*Logic().ActiveMission(), true), testing::ContainsRegex("1m 1.s/"))
        << "what has passed comes before the limit";
}

TEST_P(TextsFit, BubblesPromptsAndMessages) {
    PromptNotification prompt;
    for (const std::string& key : Keys("^UIACTION_")) {
        prompt.Show(key, false);
        Proofread(key, 0.3f);
    }
    prompt.Withdraw();
    // The lookahead leaves out keys that go on with SKILL_ after TUT_.
    for (const std::string& key : Keys("^TUT_(?!SKILL_)")) {
        // Forgets what was shown, so that a bubble is not held back as already seen.
        TutorialManager::ResetShownTutorials();
        TutorialManager::ActiveInstance()->ShowTutorial(key);
        Proofread(key, 0.4f);
        // Without this a bubble that never opened would pass, as there would be no faulty text to
        // find.
        EXPECT_EQ(TutorialManager::CurrentTextId(), key);
        TutorialManager::ActiveInstance()->CancelTutorial(key);
    }
    for (const std::string& key : Keys("_POPUP|^EVENT_|^UI_GARAGE_NO|^FASTTRAVEL_RUN|_THANKS")) {
        PopupManager::ShowConfirm(LocalText::Filled(key, {"MISSION_03_003_NAME"}));
        ProofreadPopup(key);
    }
    // Raises the unlocking event by hand for parts that are not bought yet and proofreads the
    // popup that follows.
    for (const CarPart& part : Parts())
        if (!part.IsBought()) {
            GeneralMediator::CarPartUnlocked.Raise(part.Name());
            ProofreadPopup("new-" + part.Name());
        }
}

TEST_P(TextsFit, PartsInTheGarage) {
    // The parts are unlocked before the garage opens, so the lists can offer each of them.
    for (const CarPart& part : Parts())
        PlayerCar::ActiveSetup()->UnlockCarPart(part.Name(), false);
    UIGaragePanelView& garage = *World::FindFirst<UIGaragePanelView>(Search::IncludeInactive);
    garage.OpenGarage();
    ASSERT_TRUE(RunUntil([&] { return garage.IsVisible(); }));
    Seconds(1.5f);
    for (const CarPart& part : Parts()) {
        // The category comes first, as the part's button is looked for in the list that it opens.
        World::FindFirst<UIGarageCategories>()->SelectCategory(part.Category(), false);
        World::FindFirst<UIGarageParts>()->SelectButton(part.Name());
        Proofread("garage-" + part.Name(), 0.5f);
    }
}

TEST_P(TextsFit, PackagesOnThePackingScreen) {
    // Goes through the story as a player would, until the packing screen is up. The packages are
    // then shown in its details panel one after the other, without being packed.
    Take("POI_Teresa");
    AnswerJournal();
    SkipTalk();
    ASSERT_TRUE(RunUntil(IsPacking));
    Seconds(1);
    for (const std::string& name : PackagesDatabase::GetAllPackageNames()) {
        World::FindFirst<PackageDetails>()->Show(*PackagesDatabase::GetPackage(name), 1);
        Proofread(name);
    }
}

TEST_P(TextsFit, TheClosingPictures) {
    const Ref<Object> caption = Spawn(R"({"template": "ending/Words"})")->FindChild("Caption");
    // Makes the caption opaque by hand, as the template is spawned alone and no ending plays.
    caption->Get<OpacityGroup>()->alpha = 1;
    for (const std::string& key : Keys("^END_")) {
        caption->FindInChildren<TranslatedText>()->UpdateKeys(key);
        Proofread(key);
    }
}

// The language code becomes the last part of the test's name, as in
// Languages/TextsFit.TheClosingPictures/ja.
INSTANTIATE_TEST_SUITE_P(Languages, TextsFit, testing::Values("en", "de", "ja", "ar"),
                         [](const auto& info) { return info.param; });

} // namespace
} // namespace test
