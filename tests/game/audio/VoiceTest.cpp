/*
 * Follows a line of dialogue from raw text to sound. Sentence::Split cuts the text, Sentence reads
 * tags into its words, SpokenWord picks syllables for a word, and PhonemeSystem plays them while
 * it hands the text back chunk by chunk. The VoiceText tests work on text alone. The others share
 * a fixture whose settings object is at first also the voice's, so a change made by a test counts
 * for what is spoken after it. Several durations are checked as the difference between two talks,
 * which cancels what both have in common.
 */
#include "game/audio/voice/DialogueAudioEventLuncher.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "game/audio/voice/SpokenWord.h"
#include "game/localisation/TranslationTable.h"
#include "tests/support/TestAudio.h"

#include <regex>

namespace test {
namespace {

using testing::ElementsAre;

// A dot or question mark inside a tag ends nothing, nor does the ellipsis before a small letter. A
// run such as ?! ends one sentence, not two, and a closing tag stays with the sentence before it.
// The space after a mark opens the next sentence.
TEST(VoiceText, SentencesEndAfterTheirLastMark) {
    const std::pair<const char*, const char*> cases[] = {
        {"Eggs. And that.", "Eggs.| And that."},
        {"Well... no, it's \"late\"", "Well... no, it's \"late\""},
        {"What?! No", "What?!| No"},
        {"a<t=1.5>b<?> c", "a<t=1.5>b<?> c"},
        {"<r=x>Ha!</r> So.", "<r=x>Ha!</r>| So."},
        {"はい、そう。いいえ", "はい、そう。|いいえ"},
        {"", ""},
    };
    for (const auto& [text, expected] : cases) {
        std::vector<std::string> sentences;
        for (const std::u32string& sentence : Sentence::Split(ToCodePoints(text)))
            sentences.push_back(ToUtf8(sentence));
        EXPECT_EQ(Join(sentences, "|"), expected);
    }
}

// Tempo is written in percent and held between 0.01 and 2, so 150 gives 1.5 and 500 gives 2; what
// is not a number leaves it unset. A pause is in milliseconds, so 250 gives 0.25 s. Names of
// reactions come out in small letters.
TEST(VoiceText, TagsAreReadAtTheirPlaces) {
    LogWatch log;
    // Gives a copy of the word, as the Sentence is gone once the call returns. front() needs a
    // word to be there, so text of nothing but tags has to yield one too.
    const auto first = [](std::u32string text) { return Sentence(std::move(text), false).Words().front(); };
    EXPECT_EQ(first(U"<t=150>a").tempo, 1.5f);
    EXPECT_EQ(first(U"<t=0>a").tempo, 0.01f);
    EXPECT_EQ(first(U"<t=500>a").tempo, 2);
    EXPECT_FALSE(first(U"<t=nan>a").tempo);
    EXPECT_EQ(first(U"<p=250>a").pause, 0.25f);
    EXPECT_EQ(first(U"<r=Event_Bell>a</r>").reaction, "event_bell");
    EXPECT_TRUE(first(U"so<?>").isRisingQuestion);
    EXPECT_TRUE(first(U"so?").isRisingQuestion);
    EXPECT_TRUE(first(U"so</?>").isFallingQuestion);
    first(U"<?><x=1>");
    EXPECT_EQ(log.Take("Wrong formating or tag doesn't exist '<x=1>'"), 1);
}

class VoiceTest : public testing::Test {
protected:
    VoiceTest() {
        game.AddAssets(
            R"({"Plain": {"like": "Voice/Low", "PitchVariance": 0, "pitchAccent": 0, "PhonemeOffset": 0.02}})");
        // One object serves the voice and the test. SetPhonemes follows once the voice has its
        // settings.
        voice->Settings = settings = Assets::Load<PhonemeSettings>("Plain");
        voice->SetPhonemes();
    }

    SpokenWord Word(std::u32string letters, float tempo = 1, bool isLast = false) {
        return {{.letters = letters}, {*settings, settings->LetterSettings, tempo, 0, isLast ? 0.0f : 1.0f, isLast}};
    }
    // A clip's name ends in its syllable, after the last underscore, so te, li, we and li give
    // "teliweli".
    static std::string Keys(const SpokenWord& word) {
        std::string keys;
        for (const SpokenWord::Syllable& syllable : word.Syllables())
            keys += Split(syllable.clip->Name(), "_").back();
        return keys;
    }
    // Speaks it to its end, with game time frozen, and gives the seconds that it took.
    float Say(std::string_view text, float speed = 1, bool isForced = false) {
        Clock::SetTimeScale(0);
        chunks.clear();
        const float start = Clock::RealTime();
        const auto keep = [this](const std::string& chunk, int length, float time, bool isReaction) {
            // The length counts code points, not bytes: は counts as one, though UTF-8 needs three
            // bytes for it.
            EXPECT_EQ(length, std::ssize(ToCodePoints(chunk)));
            chunks.push_back(chunk);
            if (isReaction)
                reactionLetterTime = time;
        };
        voice->SayDialogue(text, keep, speed, isForced);
        EXPECT_TRUE(game.RunUntil([this] { return voice->CheckIfSequenceComplete(); }, 30));
        return Clock::RealTime() - start;
    }

    TestAudio game;
    // Members are made in the order of their declaration, so the game exists before the
    // AudioManager is asked for its voice.
    Ref<PhonemeSystem> voice = AudioManager::Instance()->phonemeSystem;
    Ref<PhonemeSettings> settings;
    std::vector<std::string> chunks;
    float reactionLetterTime = 0;
};

TEST_F(VoiceTest, AWordBecomesSyllablesThatTheVoiceHas) {
    EXPECT_EQ(Keys(Word(U"delivery")), "teliweli");
    EXPECT_EQ(Keys(Word(U"über")), "pipe");
    EXPECT_EQ(Keys(Word(U"boat!")), "pota");
    EXPECT_EQ(Keys(Word(U"shh")), "");
    EXPECT_EQ(Word(U"shh").Duration(), 0);
    EXPECT_EQ(Word(U"はい").Syllables().size(), 2u);
    // Slow speech gains syllables and fast speech drops them, but not in strict proportion: half
    // the tempo makes five out of three, not six.
    for (const auto& [tempo, count] : {std::pair(1.0f, 3u), {2, 2}, {0.5f, 5}, {0.8f, 4}, {1.2f, 2}})
        EXPECT_EQ(Word(U"banana", tempo).Syllables().size(), count) << tempo;

    // Settings stay on for the checks below them, so these can't be reordered freely.
    settings->disableHardPhonemes = true;
    EXPECT_EQ(Keys(Word(U"potatoes")), "nonanole");
    settings->ignoreRepetition = true;
    EXPECT_EQ(Keys(Word(U"banana")), "na");
    // Half of the syllables go: two become one, and a word of one falls silent and takes no time.
    settings->limitPhonemesCount = true;
    EXPECT_EQ(Keys(Word(U"lemon")), "le");
    EXPECT_EQ(Word(U"no").Duration(), 0);
    settings->LetterSettings.clear();
    EXPECT_EQ(Keys(Word(U"はい7banana", 0.5f)), "");
}

TEST_F(VoiceTest, TheLastWordFallsAndItsLastSyllablePlaysOut) {
    settings->PhonemeProcentagePlayback = 0.5f;
    const auto inner = Word(U"lemon").Syllables(), last = Word(U"lemon", 1, true).Syllables();
    EXPECT_FLOAT_EQ(inner[0].pitch, 1.05f);
    EXPECT_FLOAT_EQ(last[0].pitch, 0.95f);
    // Half of a 0.2 s clip is 0.1 s, and at pitch 1.05 it lasts 0.095 s. With the offset of 0.02 s
    // the second syllable starts at about 0.115 s. The final syllable of the last word ignores the
    // half and plays its 0.2 s, stretched by the lower pitch to 0.21 s.
    EXPECT_FLOAT_EQ(inner[1].start, 0.1f / 1.05f + 0.02f);
    EXPECT_FLOAT_EQ(last[0].duration, 0.1f / 0.95f);
    EXPECT_FLOAT_EQ(last[1].duration, 0.2f / 0.95f);
}

TEST_F(VoiceTest, TheWholeTextIsRevealedInOrderWithoutItsTags) {
    Say("\"Well, Über-Tilda?\" <p=100>No. <t=200>3:1</t> ...");
    EXPECT_EQ(Join(chunks, ""), "\"Well, Über-Tilda?\" No. 3:1 ...");
    Say("Eggs, and that.");
    EXPECT_THAT(chunks, ElementsAre("Eggs, ", "and ", "that."));
    Say("はい、OK。", 1, true);
    EXPECT_THAT(chunks, ElementsAre("は", "い", "、", "OK", "。"));
    Say("...");
    EXPECT_THAT(chunks, ElementsAre("..."));

    EXPECT_NEAR(Say("lo <p=500>lo") - Say("lo lo"), 0.5f, 0.04f);
    // The figures fit a straight line from 768 at speed 1 to 1695 at speed 0.5, held there for
    // slower speech: 0.75 lies halfway, at 1231.5.
    for (const auto& [speed, window] : {std::pair(1.0f, 768.0f), {0.75f, 1231.5f}, {0.4f, 1695}}) {
        Say("a", speed);
        EXPECT_EQ(game.Parameter("DialogueFFT"), window);
    }
}

TEST_F(VoiceTest, AReactionIsHeardInPlaceOfItsWords) {
    const float word = Say("lo");
    // The clip of 0.9 s and the offset of 0.02 s make up the difference. The clip's time is shared
    // among the six letters of "Oh my ", space included, at 0.15 s each.
    EXPECT_NEAR(Say("<r=tired>Oh my</r> lo") - word, 0.92f, 0.04f);
    EXPECT_THAT(chunks, ElementsAre("Oh my ", "lo"));
    EXPECT_FLOAT_EQ(reactionLetterTime, 0.9f / 6);

    // A reaction without a clip still reveals its words; one that is never closed does not, and is
    // complained about twice.
    Say("So <r=unheard>ha</r> <r=tired>never ends");
    EXPECT_THAT(chunks, ElementsAre("So ", "ha "));
    EXPECT_EQ(game.log.Take("Reaction sound missing"), 1);
    EXPECT_EQ(game.log.Take("ending tag."), 2);
}

// In each language; what the markup means is laid out, and complained about, as soon as the talk begins.
TEST_F(VoiceTest, EveryTalkIsRevealedWholeAndHasTheClipsOfItsReactions) {
    voice->Settings = Assets::Load<PhonemeSettings>("Voice/Low");
    const std::regex markup("<[^>]*>");
    int reactions = 0;
    for (const auto& [language, texts] : TranslationTable::Load().languagesToDictionaries) {
        for (const auto& [key, text] : texts) {
            if (!Contains(text, "<") || !(key.starts_with("DIAL") || key.starts_with("LORE")))
                continue;
            std::u32string revealed;
            for (std::u32string& part : Sentence::Split(ToCodePoints(text))) {
                const Sentence sentence(std::move(part), false);
                for (size_t word = 0; word < sentence.Words().size(); ++word) {
                    reactions += sentence.Words()[word].reaction.has_value();
                    const auto chunk = sentence.ChunkAt(word);
                    ASSERT_TRUE(chunk) << text;
                    revealed += chunk->text;
                    // A reaction's chunk can span several words, and going on from its last one
                    // keeps them from being added twice.
                    word = chunk->lastWord;
                }
            }
            EXPECT_EQ(ToUtf8(revealed), std::regex_replace(text, markup, ""));
            voice->SayDialogue(text, nullptr, 1, false);
            EXPECT_EQ(game.log.Take("Phoneme System"), 0) << text;
        }
    }
    // Were the table empty or the keys renamed, the loops would check nothing and still pass; this
    // count prevents that.
    EXPECT_GT(reactions, 100);
}

TEST_F(VoiceTest, EventsReachTheSceneAndTheSirenIsLeftToIt) {
    settings->ReactionSettings = {{"event", {game.AddFlatClip("siren_1", 2), game.AddFlatClip("bell", 0.5f)}}};
    const auto launcher = game.Spawn(R"({"components": {"DialogueAudioEventLuncher": {"EventName": "event_siren"}}})");
    int sirens = 0;
    launcher->Get<DialogueAudioEventLuncher>()->m_Actions.Subscribe([&] { ++sirens; });
    game.Frames();
    // The bell adds its 0.5 s and the offset, while the siren's clip of 2 s is not played by the
    // voice, or the difference would be negative. Either talk may be evaluated first, so neither
    // may depend on the other.
    EXPECT_NEAR(Say("<r=event_bell>Ding</r> lo") - Say("<r=event_siren>Wee</r> lo"), 0.52f, 0.03f);
    launcher->DestroyNow();
    Say("<r=event_siren>Wee</r>");
    EXPECT_EQ(sirens, 1);
}

TEST_F(VoiceTest, ItIsHeardUntilItIsStoppedAndALineCanWaitItsTurn) {
    voice->SayDialogue("A long, long line of talk.", nullptr, 1, false);
    EXPECT_GT(Hear(game, 0.5f).Level(), 0.02f);
    voice->StopDialogue();
    voice->StopAudioSources();
    EXPECT_TRUE(voice->CheckIfSequenceComplete());
    EXPECT_EQ(Hear(game).Peak(), 0);

    const float alone = Say("banana");
    voice->SayRandomText({"banana"}, 0.1f);
    // The random text is still being said when the second talk is asked for, so that one waits and
    // the two take twice the time of one.
    EXPECT_NEAR(Say("banana"), 2 * alone, 0.05f);
}

} // namespace
} // namespace test
