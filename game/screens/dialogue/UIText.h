// Types a text letter by letter, in step with the voice, or by its vowels when there is none. The letters to come are
// there but clear, so the lines never break anew. Lengths count code points; time is unscaled.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Game.h"

namespace engine {
class Text;
}

namespace game {

class PhonemeSystem;

class UIText final : public Component {
    DESCRIBED(UIText)

    // A text that fell back to English runs from the left in any language.
    void StartShowingText(const std::string& newText, bool isImmediate, bool fallsBackToEnglish = false);
    void ShowWholeSentence();
    void SkipSentence(); // gives up the timing, and silences the voice
    void Clear();

    bool IsComplete() const { return !m_DialogueSequence; } // no silent timing runs
    bool IsFullyShown() const { return m_CurrentLetterCount >= m_LetterCount; }
    int ShownLetters() const { return m_CurrentLetterCount; }

    // With the voice, cursorPos is the length of the chunk; without, where it ends.
    void OnWordReadFromPhonemes(const std::string& partOfSentence, int cursorPos, float letterTime, bool isReaction);
    std::string SanitizeText() const;
    void UpdatePhonemesText();

    static Ref<PhonemeSystem> Voice(); // none without an audio hub
    static bool IsVoiceSpeaking();

    std::string FullText; // without markup
    float ShowingSpeed = 1;

private:
    static constexpr float k_DefaultLetterTime = 0.04f;
    static constexpr int k_DefaultCharLimit = 15;

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override { UpdatePhonemesText(); }

    void SetDirection(bool rightToLeft);
    std::string TakeMarkupOut(); // gives the text as it was
    void ShowAtOnce();
    void Speak();
    void SaySentence();
    void WriteText(int shownLetters);

    std::vector<Ref<Text>> m_Targets; // on a canvas or in the world
    float m_TimeForSyllabus = 0.18f;  // silent: seconds for each vowel at speed 1
    float PauseDuration = 0.005f;     // silent: seconds after a word
    std::string vowels = "oaeiu";

    int m_LetterCount = 0;
    int m_DesiredLetterCount = 0;
    int m_CurrentLetterCount = 0;
    int m_WrittenLetterCount = -1;
    float m_TimeForLetter = k_DefaultLetterTime; // until the next step
    float m_TimeForLetterBase = k_DefaultLetterTime;
    int charLimit = k_DefaultCharLimit; // a longer lag is closed at once; 0: never
    bool isImmediate = false;
    bool isSilent = false;
    Ref<Tween> m_DialogueSequence;
};

} // namespace game
