/*
 * Plays conversations in the running game and checks what the player reads, hears and sees: lines
 * typed letter by letter, the voice, portraits, names, languages, and the ways to hurry or skip. A
 * test opens a talk with Start, from a dialogue id or hand-made stages, presses its way through
 * with Confirm or NextStage, and reads the live controller through static accessors that look it
 * up on each call. The closing callback raises ends, so a test can tell one ending from none or
 * two. The parameterised suite plays the collected talks in four languages, while the last two
 * tests build the typewriter and the skip ring on their own.
 */
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/platform/Screen.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "game/devtools/drivers/ShownTexts.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/content/ContentCollection.h"
#include "game/progression/dialogue/DialogueActorsDatabase.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/dialogue/UICutsceneSkipController.h"
#include "game/screens/dialogue/UIDialogueController.h"
#include "game/screens/dialogue/UIText.h"
#include "tests/support/TestHub.h"
#include "tests/support/TestPoints.h"

#include <regex>

namespace test {
namespace {

class Dialogue : public testing::Test, public TestPoints {
protected:
    // ASSERT_TRUE leaves only this helper, which therefore has to return void. The callback
    // captures the fixture, so a talk begun here has to end within the test.
    void Start(const std::string& id, const std::vector<DialogStage>& stages = {}) {
        OnScenePOI::Find("Church")->ShowDialog(id, stages, [this] { ++ends; });
        ASSERT_TRUE(RunUntil(IsTalking));
    }
    static UIText& Sentence() { return *Talk().DialogText; }
    static Text& Label() { return *Sentence().Get<Text>(); }
    static const TextLayout& Layout() { return Label().Layout(Sentence().Get<Rectangle>()->Size()); }
    static const auto& Portraits() { return Talk().DialogueCamera->Actors(); }
    void Confirm() { Press("AgreeInDialog", 0.15f); }
    // Waits for silence first, because a confirmation given while the voice still speaks does not
    // bring the next stage.
    void NextStage() {
        RunUntil([] { return !UIText::IsVoiceSpeaking(); });
        Confirm();
    }

    int ends = 0;
};

TEST_F(Dialogue, ConfirmingHurriesThenGoesOnAndHoldingSkips) {
    Start("DIAL_0101B");
    EXPECT_TRUE(Core::TimeFreeze::IsFrozen());
    // Half a second in, the line is still being typed. The first confirmation therefore completes
    // it, and only the second moves to the next line.
    Seconds(0.5f);
    EXPECT_FALSE(Sentence().IsFullyShown());
    Confirm();
    EXPECT_EQ(Label().text, Sentence().FullText);
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("Eggs!"));
    Confirm();
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("And what's the tall one?"));
    // A line that is fully typed while its voice goes on is a state of its own: the next press
    // leaves it standing, and it takes one more to reach the line with URGENT.
    ASSERT_TRUE(RunUntil([] { return Sentence().IsFullyShown(); }) && UIText::IsVoiceSpeaking());
    Confirm();
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("And what's the tall one?")) << "the voice had not ended";
    // The press returns at once and the button stays down while time runs on. The half second that
    // follows covers the 0.45 s hold and its release, which must still count as a confirmation and
    // not as the start of a skip.
    VirtualPlayer::Press("AgreeInDialog", 0.45f); // by a slow thumb
    Seconds(0.5f);
    EXPECT_THAT(Sentence().FullText, testing::HasSubstr("URGENT"));

    const Image& ring = *Talk().DialogueCamera->SkipIndicatorImage();
    // Held for a second: after 0.2 s the ring is still hidden, after 0.35 s it shows and the talk
    // has not ended yet.
    VirtualPlayer::Press("AgreeInDialogHeld", 1);
    Seconds(0.2f);
    EXPECT_FALSE(ring.GetObject().IsActive());
    Seconds(0.15f);
    EXPECT_TRUE(ring.GetObject().IsActive() && ends == 0);
    AwaitDriving();
    // The extra half second would let a second call of the closing callback show up in ends.
    Seconds(0.5f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(UIText::IsVoiceSpeaking() || Talk().DialogueCamera->GetObject().IsActive());
}

TEST_F(Dialogue, StrangersGetTheirNameOnceTheySayIt) {
    Start("DIAL_0204C");
    EXPECT_EQ(Talk().DialogPerson->FullText, "Woman in a Boat");
    NextStage();
    NextStage();
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("Pell."));
    EXPECT_EQ(Talk().DialogPerson->FullText, "Pell");
}

TEST_F(Dialogue, NoLetterMovesWhileALineTypesInAnyLanguage) {
    for (const Language language : TranslationManager::Instance()->SupportedLanguages()) {
        TranslationManager::Instance()->SetLanguage(language);
        Start("",
              {{.RightCharacterName = "bo", .IsRightCharacterActive = true, .TranslationID_Gamepad = "DIAL_0204D_02"}});
        std::set<int> steps;
        // The copy is taken as the line begins, when most letters are still hidden, so the layout
        // has to contain the hidden letters from the start.
        const std::vector<TextLayout::Glyph> first = Layout().Glyphs();
        // With one line only, a word that jumps to the next line while it is typed could not be
        // caught.
        EXPECT_GT(Layout().LineCount(), 1);
        while (UIText::IsVoiceSpeaking() || !Sentence().IsFullyShown()) {
            Frames();
            steps.insert(Sentence().ShownLetters());
            // Compares positions only, and also fails when the number of glyphs changes.
            ASSERT_TRUE(std::ranges::equal(Layout().Glyphs(), first, {}, &TextLayout::Glyph::position,
                                           &TextLayout::Glyph::position));
        }
        // Distinct counts of shown letters: more than five prove that the line was typed in steps
        // and did not appear in one go.
        EXPECT_GT(steps.size(), 5u);
        EXPECT_EQ(Label().rightToLeft, language == Language::Arabic);
        EXPECT_EQ(Label().alignment, language == Language::Arabic ? TextAlignment::Right : TextAlignment::Left);
        SkipTalk();
        AwaitDriving();
    }
}

// Direction and alignment follow the text that is shown, not the chosen language: the second stage
// has plain English text and no translation id, so it reads from the left even under Arabic.
TEST_F(Dialogue, ALineThatFallsBackToEnglishIsNotMirrored) {
    TranslationManager::Instance()->SetLanguage(Language::Arabic);
    DialogStage translated, untranslated;
    translated.TranslationID_Gamepad = "DIAL_0101A_00";
    untranslated.TextToShow = "Quack.";
    Start("", {translated, untranslated});
    EXPECT_TRUE(Label().rightToLeft);
    // Long enough for the first line to be typed and spoken, so that a single confirmation goes on
    // to the next.
    Seconds(3);
    Confirm();
    EXPECT_EQ(Sentence().FullText, "Quack.");
    EXPECT_TRUE(!Label().rightToLeft && Label().alignment == TextAlignment::Left);
}

TEST_F(Dialogue, WhoListensIsGreyAndOnlyNewcomersWalkIn) {
    Start("DIAL_0103A");
    NextStage();
    ASSERT_EQ(Portraits().size(), 2u);
    DialogueActorController &ada = *Portraits()[0], &moss = *Portraits()[1];
    // Dimming is read from the red channel: the listener lies below 0.7, the speaker at the full
    // 1.
    EXPECT_LT(ada.GetObject().FindInChildren<Image>()->color.r, 0.7f);
    EXPECT_EQ(moss.GetObject().FindInChildren<Image>()->color.r, 1);
    // The first actor's entrance is over and must not play again, while the second one has only
    // just begun to walk in.
    EXPECT_GE(ada.Get<Animator>()->Progress(), 1);
    EXPECT_LT(moss.Get<Animator>()->Progress(), 1);
    EXPECT_EQ(UIText::Voice()->Settings, moss.PhonemeSettings);
    for (const Object* left :
         {&moss.GetObject().FindInChildren<Image>()->GetObject(), &Talk().DialogPerson->GetObject()})
        EXPECT_LT(left->Get<Rectangle>()->CanvasPosition().x, 800) << left->Name();
}

// The stage has a different text for each device, so the key press swaps the line within three
// frames. The name has to survive the restart.
TEST_F(Dialogue, AnotherDeviceRestartsOnlyALineThatDiffersAndKeepsTheName) {
    DialogStage stage{.RightCharacterName = "moss", .IsRightCharacterActive = true, .IsRightCharacterKnown = true};
    stage.TranslationID_Gamepad = "DIAL_0102B_00";
    stage.TranslationID_Keyboard = "DIAL_0102B_01";
    Press("DrivingInput/Pause");
    AnswerJournal("MenuInput/BackToGame");
    AwaitDriving();
    Start("", {stage});
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("It came back."));
    VirtualPlayer::Press("AgreeInDialog", 0.1f, DeviceKind::Keyboard);
    Frames(3);
    EXPECT_THAT(Sentence().FullText, testing::StartsWith("I'd have driven"));
    EXPECT_EQ(Talk().DialogPerson->Get<Text>()->text, "Moss");
}

// An id without stages logs its error exactly once, yet the talk opens, and one confirmation
// closes it and runs the callback. Whoever waits for the end is not left hanging.
TEST_F(Dialogue, ATalkWithoutStagesCanStillBeLeft) {
    Start("DIAL_Nowhere");
    EXPECT_EQ(log.Take("FATAL Error in dialogue DIAL_Nowhere"), 1);
    Seconds(0.5f);
    Confirm();
    AwaitDriving();
    EXPECT_EQ(ends, 1);
}

TEST_F(Dialogue, ThroughBlackItEndsWhileTimeStillStands) {
    const auto talk = Spawn(R"({"components": {"UIDialogueController":
        {"DialogTextId": "DIAL_0101A", "m_FadeToBlackOnEnd": true}}})")
                          ->Get<UIDialogueController>();
    // Adds 1 only if the screen is black and time is frozen at that very moment. An end that comes
    // too early or too late adds 0 and fails the final check.
    talk->OnDialogEnd.Subscribe([this] { ends += UIManager::IsFadeOpaque() && Core::TimeFreeze::IsFrozen(); });
    talk->StartDialog();
    SkipTalk();
    AwaitDriving();
    EXPECT_EQ(ends, 1);
}

// The code of a language.
class DialogueIn : public Dialogue, public testing::WithParamInterface<const char*> {};

TEST_P(DialogueIn, EveryLineOfTheStoryIsSpokenTypedToItsEndAndFitsTheBox) {
    // A set, since a talk can be named by several missions and by its own asset. Each is played
    // once, which lets the number of endings be compared with the size of the set.
    std::set<std::string> talks{POIStateHandler::FastTravelUnlockDialogId, POIStateHandler::FastTravelUseDialogId};
    for (const Ref<MissionConfig> mission : ContentManager::GetAllMissions())
        for (const MissionStep& step : mission->Steps)
            if (step.Dialogue)
                talks.insert(step.DialogId);
    for (const Ref<DialogConfig> dialog : Assets::LoadAll<DialogConfig>())
        talks.insert(dialog->DialogTextId());

    const std::regex markup("<[^>]*>");
    TranslationManager::SetLanguageId(GetParam());
    Screen::SetTargetFrameRate(10); // it is a quarter of an hour of talk
    for (const std::string& id : talks) {
        std::vector<std::string> lines;
        TranslationManager::GetSerializedDataForDialog(id, lines);
        Start(id);
        for (const std::string& line : lines) {
            SCOPED_TRACE(line);
            // Asserted and not merely expected: once the text is not the one due, every later line
            // of the talk would be out of step as well.
            ASSERT_EQ(Sentence().FullText, std::regex_replace(LocalText::Of(line).text, markup, ""));
            EXPECT_FALSE(Talk().DialogPerson->FullText.empty());
            EXPECT_GE(Layout().Size(), 40);
            EXPECT_EQ(ShownTexts::Faults(GetParam()), "");
            EXPECT_TRUE(std::isfinite(UIText::Voice()->AverageDialogueElementDuration())) << "no sound";
            ASSERT_TRUE(RunUntil([] { return !UIText::IsVoiceSpeaking() && Sentence().IsFullyShown(); }, 10));
            // At ten frames a second two frames span 0.2 s, which covers the press of 0.05 s and
            // its release.
            VirtualPlayer::Press("AgreeInDialog", 0.05f);
            Frames(2);
        }
        AwaitDriving();
    }
    EXPECT_EQ(ends, std::ssize(talks));
}

// The language code becomes the suffix of the test's name, where only letters, digits and
// underscores are allowed.
INSTANTIATE_TEST_SUITE_P(Languages, DialogueIn, testing::Values("en", "de", "ja", "ar"),
                         [](const auto& info) { return info.param; });

TEST(Typewriter, WithoutAVoiceItGoesByVowelsAndShowsNoMarkup) {
    TestGame game;
    UIText& typewriter =
        *game.Spawn(R"({"components": {"Text": {}, "UIText": {"m_Targets": ["."], "ShowingSpeed": 1.5}}})")
             ->Get<UIText>();
    // A reference to the live label, so each check below reads the text as it stands at that time.
    const std::string& shown = typewriter.Get<Text>()->text;
    typewriter.StartShowingText("<b>Hello</b>, world.", false);
    game.Seconds(0.2f);
    // The whole line is in the label from the start, and the alpha tag marks where the hidden rest
    // begins. The checks fall at 0.2, 0.37, 0.72 and 0.92 s: nothing, the first word, the second
    // word, then the full stop, when the tag goes too.
    EXPECT_EQ(shown, "<alpha=#00>Hello, world.");
    game.Seconds(0.17f);
    EXPECT_EQ(shown, "Hello, <alpha=#00>world.");
    game.Seconds(0.35f);
    EXPECT_EQ(shown, "Hello, world<alpha=#00>.");
    game.Seconds(0.2f);
    EXPECT_TRUE(shown == "Hello, world." && typewriter.IsComplete());

    // A lone < is no markup and must stay in the text. The two frames give a later update the
    // chance to hide letters again, which it must not do.
    typewriter.StartShowingText("Später < öfter, wenn überhaupt, und dann nur am Sonntag.", false);
    typewriter.ShowWholeSentence();
    game.Frames(2);
    EXPECT_EQ(shown, typewriter.FullText);
}

TEST(CutsceneSkip, EndsAfterTwoSecondsOfHoldingOrWithTheCutscene) {
    TestHub game;
    game.AddAssets(R"({"Film": {"type": "AnimationGraph", "layers": [{"states": [{"name": "All", "length": 8}]}]}})");
    const Ref<Object> ring =
        game.Spawn(R"({"components": {"Image": {}, "UICutsceneSkipController": {}, "Animator": {"graph": "Film"}}})");
    UICutsceneSkipController& skip = *ring->Get<UICutsceneSkipController>();
    int ends = 0;
    // Deactivates itself on the first call, so each activation can count only one end.
    const auto activate = [&] { skip.Activate([&] { ++ends, skip.Deactivate(); }, ring->Get<Animator>()); };
    activate();
    // The first hold, of 1.9 s, must end nothing, which the check at the top of the second round
    // confirms. The second, of 2.1 s, must. At 1.15 s the ring is half full, so it does not simply
    // show the time held over two seconds, which would be 0.575.
    for (const float held : {1.9f, 2.1f}) {
        EXPECT_EQ(ends, 0);
        VirtualPlayer::Press("AgreeInDialog", held);
        game.Seconds(1.15f);
        EXPECT_NEAR(ring->Get<Image>()->fillAmount, 0.5f, 0.03f);
        game.Seconds(1.35f);
    }
    activate();
    // The two rounds took 2.5 s each, so this reaches 7.8 s of the 8 s film with no new end. The
    // next 0.3 s pass its last frame and bring the second one.
    game.Seconds(2.8f);
    EXPECT_EQ(ends, 1);
    game.Seconds(0.3f);
    EXPECT_EQ(ends, 2);
}

} // namespace
} // namespace test
