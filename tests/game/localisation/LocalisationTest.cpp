/*
 * Checks the way from a translation table to the text a player sees. The manager reads the table
 * when a scene starts and looks up keys in the current language, falling back to English and then
 * to the key itself. A label adds prefixes and suffixes, puts in glyphs for button tags and picks
 * its key by device. Right-to-left text is reordered at the end. The fixture therefore has to
 * start with its table first, and after a restart it has to do so again.
 */
#include "engine/canvas/Text.h"
#include "engine/canvas/WorldText.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Assets.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/TranslationUtilities.h"
#include "game/localisation/RightToLeftText.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using enum Language;
using testing::ElementsAre;
using Device = InputController::InputDeviceType;

// The rows end in different line breaks, and cells carry stray spaces, a non-breaking space,
// doubled quotes and "=?=" in place of a semicolon. SHORT has too few cells, TALK_2 appears twice
// and the TALK numbers skip 3. The column xx is no known language.
constexpr std::string_view k_Table = "key;data;note;en;de;xx;ar;ja\r\n"
                                     "BACK;;;Back;Zurück;;عودة 12;戻る\r"
                                     " ONLY_EN ;;; English only ;;;;\n"
                                     "BLANK;;;Text; \u00A0;;;\n"
                                     "QUOTED;;;\"a=?=b\"\"c\"\"\";;;;\n"
                                     "SHORT;;;one\n"
                                     "TALK_01; actor=ada ;;Eggs!;;;;\n"
                                     "TALK_2;;;Old;;;;\n"
                                     "TALK_2;;;New;;;;\n"
                                     "TALK_04;;;After a gap;;;;\n"
                                     "PAD;;;##BUTTON_A Go;;;;\n";

class LocalisationTest : public testing::Test {
protected:
    // The table and the key collection must be in place before the scene loads, because the
    // manager in it uses both.
    void Start(std::string_view table = k_Table) {
        Assets::AddFile("text/Translations.csv", std::string(table));
        game.AddAssets(R"({"Keys": {"type": "TranslationKeyCollection", "KeysCollection": [
            {"KeyCode": "START", "ImageId_XBox": "[start]"}, {"KeyCode": "DPAD", "ImageId_XBox": "[+]"},
            {"KeyCode": "DPAD_U", "ImageId_XBox": "[^]", "ImageId_PS": "[ps^]"},
            {"KeyCode": "BUTTON_A", "ImageId_XBox": "[A]", "ImageId_Switch": "[B]", "ImageId_PC": "[Enter]"}]}})");
        game.LoadScene(
            R"([{"components": {"GameInitializer": {}, "GameInitializerLauncher": {}, "InputController": {}}},
                           {"components": {"TranslationManager": {"KeyCollection": "Keys"}}}])");
        manager = TranslationManager::Instance();
    }
    // The glyph style is set each time, so one left over from an earlier call does not carry on.
    void Use(Device device, std::string_view glyphs = "auto") {
        InputController::ForceDetectedDevice(device);
        InputController::DebugPadGlyphs(glyphs);
        game.Frames();
    }
    Ref<TranslatedText> Label(std::string_view key) {
        const Ref<TranslatedText> label = game.Spawn(R"({"template": "interface/Label"})")->Get<TranslatedText>();
        label->UpdateKeys(std::string(key));
        return label;
    }

    TestGame game{{}, Profile::Phone};
    Ref<TranslationManager> manager;
};

TEST_F(LocalisationTest, ReadsOddCellsAndFallsBackToEnglishAndThenToTheKey) {
    Start();
    manager->SetLanguage(German);
    // BACK has a German text and ONLY_EN falls back to English. BLANK's German cell holds just a
    // space, which means deliberately empty, so English is not used. SHORT was skipped, and keys
    // are case-sensitive, so those two come back as they are.
    for (const auto& [key, text] : {std::pair{"BACK", "Zurück"},
                                    {"ONLY_EN", "English only"},
                                    {"BLANK", ""},
                                    {"QUOTED", "a;b\"c\""},
                                    {"TALK_2", "New"},
                                    {"SHORT", "SHORT"},
                                    {"back", "back"}})
        EXPECT_EQ(manager->Translate(key), text);
    EXPECT_THAT(manager->SupportedLanguages(), ElementsAre(Arabic, English, German, Japanese));
    EXPECT_EQ(game.log.Take("Unknown language ID: xx"), 1);
    EXPECT_EQ(game.log.Take("SKIPPING Incorrect number of translations: SHORT;;;one"), 1);
    // Textless mode hides even a key that was found a moment ago.
    manager->TextlessMode = true;
    EXPECT_EQ(manager->Translate("BACK"), "");
    EXPECT_FALSE(manager->TranslationExists("BACK"));
}

TEST_F(LocalisationTest, AMissingTranslationIsOneLineInTheLog) {
    Start();
    const Ref<TranslatedText> label = Label("NOWHERE");
    // The label asks during several frames and the manager once more directly, yet the key is
    // logged a single time.
    game.Frames(5);
    manager->Translate("NOWHERE");
    EXPECT_EQ(label->Get<Text>()->text, "NOWHERE");
    EXPECT_EQ(game.log.Take("NOWHERE"), 1);
}

TEST_F(LocalisationTest, AMissingTableIsOneLineInTheLog) {
    Start("");
    EXPECT_EQ(manager->Translate("BACK"), "BACK");
    EXPECT_EQ(game.log.Take("translation"), 1);
}

TEST_F(LocalisationTest, TheStoredLanguageBeatsTheDevicesAndTheSettingsBeatBoth) {
    // The first start takes German from the device's locale, and the stored preference stays at
    // "Default" because nobody has chosen a language.
    game.options.language = "de_AT";
    game.Restart();
    Start();
    EXPECT_EQ(Core::GameSetup::RequestedDefaultLanguageCode, "de");
    EXPECT_EQ(Prefs::GetString("Language"), "Default");
    // The choice is stored, so after the restart it wins over the device, which is still set to
    // German.
    TranslationManager::SetLanguageId("JA");
    game.Restart();
    Start();
    EXPECT_EQ(manager->CurrentLanguage(), Japanese);

    GeneralMediator::UpdateLanguage("ar");
    // Changing the language also puts the font with the Arabic letters first among the fallbacks.
    EXPECT_EQ(Font::Fallbacks()[0]->Name(), "NotoSansArabic-SemiBold SDF");
    // An unknown code leaves the language as it is. French is a known one, but the table has no
    // column for it, so English takes over.
    GeneralMediator::UpdateLanguage("klingon");
    EXPECT_EQ(game.log.Take("Couldn't locate language: klingon"), 1);
    EXPECT_EQ(manager->CurrentLanguage(), Arabic);
    GeneralMediator::UpdateLanguage("fr");
    EXPECT_EQ(manager->CurrentLanguage(), English);
}

TEST(TranslationUtilities, KnowsCodesAndLocales) {
    // Ids are matched without regard to case, and a language that has no id gives an empty one.
    EXPECT_EQ(TranslationUtilities::GetLanguageFromLanguageId("ZH-cn"), ChineseSimplified);
    EXPECT_EQ(TranslationUtilities::GetLanguageIdFromLanguage(ChineseTraditional), "zhtc");
    EXPECT_EQ(TranslationUtilities::GetLanguageIdFromLanguage(Hindi), "");
    // The region decides between the two kinds of Chinese but is ignored for Portuguese.
    for (const auto& [locale, language] :
         {std::pair{"zh_TW", ChineseTraditional}, {"nb_NO", Norwegian}, {"pt_BR", Portuguese}, {"", Unknown}})
        EXPECT_EQ(TranslationUtilities::GetLanguageFromLocale(locale), language);
}

TEST_F(LocalisationTest, DialogueStepsRunToTheFirstGapWithOrWithoutAManager) {
    Start();
    // The second pass runs after the manager was destroyed and must give the same steps.
    for (int pass = 0; pass < 2; ++pass) {
        std::vector<std::string> ids;
        EXPECT_THAT(TranslationManager::GetSerializedDataForDialog("TALK", ids), ElementsAre("actor=ada", ""));
        // Numbers are found with or without a leading zero. As there is no third step the search
        // ends there, and TALK_04 is not reached.
        EXPECT_THAT(ids, ElementsAre("TALK_01", "TALK_2"));
        if (manager)
            manager->DestroyNow();
    }
}

TEST_F(LocalisationTest, GlyphTagsFollowTheDeviceAndMatchOnlyWholeCodes) {
    Start();
    // DPAD is the beginning of DPAD_U, so a match on the shorter code would leave "_U" behind.
    // Where a style has no picture of its own, the XBox one is used. Touch drops known tags
    // together with the spaces between them, while the unknown ##NONE stays.
    for (const auto& [device, glyphs, expected] : {
             std::tuple{Device::Gamepad, "auto", "START [^] [+]\u00A0[A] ##NONE"},
             {Device::Gamepad, "ps", "START [ps^] [+]\u00A0[A] ##NONE"},
             {Device::Gamepad, "switch", "START [^] [+]\u00A0[B] ##NONE"},
             {Device::Mouse, "auto", "START [^] [+]\u00A0[Enter] ##NONE"},
             {Device::Touch, "auto", "START ##NONE"},
         }) {
        Use(device, glyphs);
        EXPECT_EQ(TranslatedText::ProcessTextTags("START ##DPAD_U ##DPAD\u00A0##BUTTON_A ##NONE"), expected);
    }
    EXPECT_EQ(TranslatedText::ProcessTextTags("ICON!", "0x263A"), "☺!");
}

TEST(RightToLeftText, KeepsRunsAndTagsIntact) {
    // "@" and "$" stand for two right-to-left letters, which an editor would show reordered.
    const auto with = [](std::string_view text) { return ReplaceAll(ReplaceAll(text, "@", "\u05D0"), "$", "\u05D1"); };
    // Each case holds the text, the order in which it is seen, and the order for a renderer that
    // itself runs from right to left. Seen, "@$ 12" becomes "12 $@": the letters turn round and
    // the number stays upright. The third form is "@$ 21", which gives the seen order when read
    // backwards. Tags and placeholders such as {0} stay whole in both.
    for (const auto& [text, visual, logical] : {
             std::tuple{"@$ 12", "12 $@", "@$ 21"},
             {"@ (3.5 km) $.", ".$ (3.5 km) @", "@ )mk 5.3( $."},
             {"ab,  c+5%, @", "@ ,ab,  c+5%", "%5+c  ,ba, @"},
             {"##KEY_A @<size=5>$<b", "<b$<size=5>@ ##KEY_A", "##KEY_A @<size=5>$<b"},
             {"«@» {0}$", "${0} «@»", "»@« {0}$"},
         }) {
        EXPECT_EQ(RightToLeftText::ToVisualOrder(with(text)), with(visual));
        EXPECT_EQ(RightToLeftText::ToLogicalOrder(with(text)), with(logical));
    }
}

TEST_F(LocalisationTest, ALabelPicksKeyAndPrefixByDeviceAndThenRestsForFree) {
    Start();
    const Ref<TranslatedText> label = Label("PAD");
    label->TextForMouse = "BACK";
    label->TextForTouch = "ONLY_EN";
    label->ExtraPrefix = "> ";
    label->ExtraPrefixForMouse = "##BUTTON_A ";
    // The keyboard uses the mouse's key and prefix. Touch has its own key but no prefix of its
    // own, so it gets the general one.
    for (const auto& [device, expected] : {std::pair{Device::Gamepad, "> [A] Go"},
                                           {Device::Keyboard, "[Enter] Back"},
                                           {Device::Touch, "> English only"}}) {
        Use(device);
        EXPECT_EQ(label->Get<Text>()->text, expected);
    }
    // A string this long needs memory of its own, so a copy of it made in a resting frame would be
    // counted.
    label->ExtraSuffix = " and a suffix that is too long for a short string";
    // The new suffix is worked in during these frames, before the counting starts.
    game.Frames(2);
    const AllocationCount allocations;
    game.Frames(3);
    EXPECT_EQ(allocations.Get(), 0);
}

TEST_F(LocalisationTest, ArabicIsSeenWithItsNumbersUprightAndEnglishStandingInIsNotMirrored) {
    Start();
    manager->SetLanguage(Arabic);
    const Ref<TranslatedText> label = Label("BACK");
    // Reads the glyphs in the order they are laid out, so the result is what a reader sees from
    // left to right.
    const auto seen = [&] {
        game.Frames();
        std::u32string letters;
        for (const TextLayout::Glyph& glyph : label->Get<Text>()->Layout({900, 90}).Glyphs())
            letters += glyph.codePoint;
        return ToUtf8(letters);
    };
    label->ExtraSuffix = " 3/10";
    // The letters are turned round while 12 and 3/10 keep their digits in order, and the suffix
    // ends up on the left.
    EXPECT_EQ(seen(), "3/10 12 \u0629\u062F\u0648\u0639");
    EXPECT_EQ(label->Get<Text>()->alignment, TextAlignment::Right);
    label->UpdateKeys("ONLY_EN");
    // The key has no Arabic text, so English is shown, in its own direction and aligned to the
    // left.
    EXPECT_EQ(seen(), "English only 3/10");
    EXPECT_EQ(label->Get<Text>()->alignment, TextAlignment::Left);
}

TEST_F(LocalisationTest, ATextInTheWorldGetsWiderBounds) {
    Start();
    const Ref<Object> sign = game.Spawn(R"({"template": "interface/Label", "components": {"WorldText": {}}})");
    for (const char* key : {"BACK", "ONLY_EN"})
        sign->Get<TranslatedText>()->UpdateKeys(key);
    // The size is checked after two changes of key, so bounds that grew again with each change
    // would fail here.
    EXPECT_EQ(sign->Get<WorldText>()->WorldBounds().Size(), Vec3(6, 3, 2));
}

} // namespace
} // namespace test
