/*
 * Reveals a text by moving two counts: m_DesiredLetterCount is the goal, and m_CurrentLetterCount
 * follows it frame by frame. StartShowingText chooses who sets the goal: ShowAtOnce sets it to the
 * end, Speak lets the chunks of the voice raise it, and SaySentence plans it on a tween. Each of
 * them first calls TakeMarkupOut, because the counts refer to the text without markup.
 * UpdatePhonemesText then closes the gap, and WriteText passes the result to the targets.
 */
#include "game/screens/dialogue/UIText.h"

#include "engine/canvas/Text.h"
#include "engine/core/Unicode.h"
#include "game/audio/AudioManager.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(UIText) {
    BASE(Component);
    FIELD(m_Targets);
    FIELD(FullText);
    FIELD(ShowingSpeed);
    FIELD(m_TimeForSyllabus);
    FIELD(PauseDuration);
    FIELD(vowels);
    OPERATION(IsFullyShown);
    OPERATION(ShownLetters);
    OPERATION(IsVoiceSpeaking);
}

namespace {

constexpr float k_ImmediateSpeed = 1.5f;
constexpr float k_SilentTail = 0.4f;    // seconds from the last word to the end of a silent text
constexpr float SpriteDuration = 0.15f; // seconds

// A voice without Settings counts as none, so the text is timed by its vowels.
bool IsVoiceSilent() {
    return !UIText::Voice() || !UIText::Voice()->Settings;
}

struct Word {
    std::u32string text; // may be empty
    // Position of the first letter in the whole text; for an empty word, the end of the word
    // before it.
    int start;
};

// A comma counts as two blanks and a full stop as three, so that they leave empty words, each a pause.
std::vector<Word> WordsOf(const std::string& sentence) {
    // "Hi, you." gives "hi" at 0, two empty words at 2, "you" at 4 and three empty words at 7. The
    // blank after the comma adds a third empty word, which "you" then fills, so a single blank
    // between words leaves no pause.
    std::vector<Word> words{{{}, 0}};
    int at = 0;
    for (const char32_t letter : ToCodePoints(ToLower(sentence))) {
        const int cuts = letter == '.' ? 3 : letter == ',' ? 2 : letter == ';' || IsWhiteSpace(letter) ? 1 : 0;
        if (cuts > 0) {
            const int end = words.back().start + int(words.back().text.size());
            words.insert(words.end(), cuts, {{}, end});
        } else {
            if (words.back().text.empty())
                words.back().start = at;
            words.back().text += letter;
        }
        ++at;
    }
    return words;
}

// 0.8 to 1.2, and always the same for one word.
float PauseFactorOf(const std::u32string& word) {
    // The remainder runs from 0 to 1000; 500, for example, gives Lerp(0.8, 1.2, 0.5) = 1.0.
    return Lerp(0.8f, 1.2f, float(std::hash<std::u32string>()(word) % 1001) / 1000);
}

} // namespace

Ref<PhonemeSystem> UIText::Voice() {
    return AudioManager::Instance() ? AudioManager::Instance()->phonemeSystem : nullptr;
}

bool UIText::IsVoiceSpeaking() {
    return Voice() && !Voice()->CheckIfSequenceComplete();
}

void UIText::StartShowingText(const std::string& newText, bool isImmediate, bool fallsBackToEnglish) {
    FullText = newText;
    this->isImmediate = isImmediate;
    m_DesiredLetterCount = m_CurrentLetterCount = 0;
    // A step left over from the old plan would otherwise move the goal of the new text.
    if (m_DialogueSequence)
        m_DialogueSequence->Kill();
    if (const Ref<TranslationManager> translations = TranslationManager::Instance())
        SetDirection(translations->CurrentLanguageIsRightToLeft() && !fallsBackToEnglish);

    if (isImmediate) {
        ShowAtOnce();
    } else if (IsVoiceSilent()) {
        SaySentence();
    } else {
        if (IsVoiceSpeaking())
            Voice()->StopDialogue();
        Voice()->StopAudioSources();
        Speak();
    }
    // Writes the new text in this same call, so the old one does not stay for another frame.
    UpdatePhonemesText();
}

// FullText outlives being disabled, so the text starts over here from the counts that OnDisable
// set to 0.
void UIText::OnEnable() {
    if (FullText.empty())
        return;
    if (IsVoiceSilent()) {
        SaySentence();
    } else if (isImmediate) {
        ShowAtOnce();
    } else {
        Speak();
        // The voice has already been given the earlier speed; only the typing goes on at 1.
        ShowingSpeed = 1;
    }
}

void UIText::OnDisable() {
    // Completing the plan can still raise the goal, so the counts are set to 0 after it.
    SkipSentence();
    m_DesiredLetterCount = m_CurrentLetterCount = 0;
}

// TakeMarkupOut also forgets the written count, without which WriteText(0) could return early and
// leave the old letters on screen.
void UIText::Clear() {
    FullText.clear();
    TakeMarkupOut();
    WriteText(0);
}

// Only left and right are swapped, so centred text stays centred, and calling this again with the
// same direction changes nothing.
void UIText::SetDirection(bool rightToLeft) {
    for (const Ref<Text> target : m_Targets) {
        target->rightToLeft = rightToLeft;
        if (target->alignment == (rightToLeft ? TextAlignment::Left : TextAlignment::Right))
            target->alignment = rightToLeft ? TextAlignment::Right : TextAlignment::Left;
    }
}

// Removes each tag that closes on its own line and keeps a lone "<": "a <b>c</b> < d" becomes "a c
// < d". After a cut the search goes on at the same place, since another tag may have moved up to
// it.
std::string UIText::SanitizeText() const {
    std::string text = FullText;
    for (size_t open = text.find('<'); open != std::string::npos; open = text.find('<', open)) {
        const size_t close = text.find_first_of(">\n", open);
        if (close != std::string::npos && text[close] == '>')
            text.erase(open, close + 1 - open);
        else
            ++open;
    }
    return text;
}

std::string UIText::TakeMarkupOut() {
    std::string markedUp = std::exchange(FullText, SanitizeText());
    m_LetterCount = int(ToCodePoints(FullText).size());
    // -1 matches no real count, so the next WriteText goes through even if the new text shows as
    // many letters as the old one.
    m_WrittenLetterCount = -1;
    return markedUp;
}

void UIText::ShowAtOnce() {
    TakeMarkupOut();
    ShowingSpeed = k_ImmediateSpeed;
    m_DesiredLetterCount = m_CurrentLetterCount = m_LetterCount;
}

void UIText::Speak() {
    // Set before the voice starts, because OnWordReadFromPhonemes reads it to tell a chunk length
    // from an end position.
    isSilent = false;
    const std::string markedUp = TakeMarkupOut();
    const auto onChunk = [self = Ref<UIText>(this)](const auto&... chunk) {
        if (self) // the voice outlives the scene
            self->OnWordReadFromPhonemes(chunk...);
    };
    // If speaking fails, the goal becomes the whole text, which is then typed without the voice.
    if (!Guarded("speaking", [&] { Voice()->SayDialogue(markedUp, onChunk, ShowingSpeed, false); }))
        m_DesiredLetterCount = m_LetterCount;
}

// Each word is shown when the time for its vowels has passed.
void UIText::SaySentence() {
    isSilent = true;
    TakeMarkupOut();
    if (m_DialogueSequence)
        m_DialogueSequence->Kill();
    Tween& plan = Tween::Start(*this, TweenClock::Unscaled);
    // Each step reveals the text up to the start of its word, so a word appears with the step of
    // the one after it. With the default fields and speed 1, "hi" has one vowel and appears after
    // about 0.18 + 0.005 seconds.
    const auto showUpTo = [this](int end) { return [this, end] { OnWordReadFromPhonemes({}, end, -1, false); }; };
    const auto has = [](const Word& word, std::u32string_view part) {
        return word.text.find(part) != std::string::npos;
    };
    const auto isVowel = [this](char32_t letter) { return std::ranges::count(vowels, letter) > 0; };

    const std::vector<Word> words = WordsOf(FullText);
    float time = 0;
    for (size_t index = 0; index < words.size(); ++index) {
        const Word& word = words[index];
        plan.At(time).Call(showUpTo(word.start));
        // TakeMarkupOut leaves only a "<" that has no ">" in its line. The words passed over here
        // get no step of their own and come into view with a later one.
        if (has(word, U"<")) {
            time += has(word, U"sprite") ? SpriteDuration : 0;
            while (index < words.size() && !has(words[index], U">"))
                ++index;
            ++index;
        } else if (word.text.empty()) {
            time += PauseDuration;
        } else if (ShowingSpeed > 0) {
            time += float(std::ranges::count_if(word.text, isVowel)) * m_TimeForSyllabus / ShowingSpeed +
                    PauseDuration * PauseFactorOf(word.text);
        }
    }
    m_DialogueSequence = plan.At(time + k_SilentTail).Call(showUpTo(m_LetterCount));
}

void UIText::OnWordReadFromPhonemes(const std::string&, int cursorPos, float letterTime, bool isReaction) {
    // Spoken chunks of 5 and 7 letters add up to a goal of 12, while a silent plan names 5 and
    // then 12 outright.
    if (isSilent) {
        m_DesiredLetterCount = cursorPos;
        return;
    }
    m_DesiredLetterCount += cursorPos;
    charLimit = isReaction ? 0 : k_DefaultCharLimit;
    m_TimeForLetterBase = letterTime == -1 ? k_DefaultLetterTime : letterTime;
}

void UIText::ShowWholeSentence() {
    if (m_DialogueSequence) {
        m_DialogueSequence->Complete();
    } else if (isSilent || IsVoiceSpeaking()) {
        if (!isSilent)
            Voice()->StopDialogue();
        // The goal may still be lower after the voice was stopped, but UpdatePhonemesText only
        // ever moves the count up to it, so the full text stays.
        m_CurrentLetterCount = m_LetterCount;
    }
}

void UIText::SkipSentence() {
    if (m_DialogueSequence) {
        m_DialogueSequence->Complete();
    } else if (!isSilent && IsVoiceSpeaking()) {
        Voice()->StopDialogue();
        Voice()->StopAudioSources();
    }
}

// Each step closes half of the gap.
void UIText::UpdatePhonemesText() {
    if (m_CurrentLetterCount < m_DesiredLetterCount) {
        m_TimeForLetter -= Clock::UnscaledFrameTime() * ShowingSpeed;
        if (m_TimeForLetter <= 0) {
            m_TimeForLetter = m_TimeForLetterBase;
            // Rounding up lets the last letter through: a gap of 10 closes in steps of 5, 3, 1 and
            // 1, while plain halving would stop at a gap of 1.
            m_CurrentLetterCount += (m_DesiredLetterCount - m_CurrentLetterCount + 1) / 2;
        }
    }
    WriteText(m_CurrentLetterCount);
    // With the limit of 15, a count of 4 and a goal of 20 jump to 20, as 4 + 15 < 20. This comes
    // after WriteText, so the jump shows in the next frame.
    if (charLimit != 0 && m_CurrentLetterCount + charLimit < m_DesiredLetterCount)
        m_CurrentLetterCount = m_DesiredLetterCount;
}

void UIText::WriteText(int shownLetters) {
    if (std::exchange(m_WrittenLetterCount, shownLetters) == shownLetters)
        return;
    std::u32string letters = ToCodePoints(FullText);
    // The tag makes everything behind it clear: "Hello" with 2 letters shown becomes
    // "He<alpha=#00>llo". A fully shown text gets no tag.
    if (shownLetters < std::ssize(letters))
        letters.insert(shownLetters, U"<alpha=#00>");
    for (const Ref<Text> target : m_Targets)
        target->text = ToUtf8(letters);
}

} // namespace game
