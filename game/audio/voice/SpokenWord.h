// Turns one word into timed syllables of a voice.
#pragma once

#include "game/audio/voice/PhonemeSettings.h"
#include "game/audio/voice/Sentence.h"

namespace game {

class SpokenWord {
public:
    struct Delivery {
        const PhonemeSettings& voice;
        const std::vector<PhonemeSettings::LetterSounds>& keys;
        float tempo = 1;
        float pauseTime = 0;  // s after the word
        float intonation = 0; // the sentence's curve at this word
        bool isLastWord = false;
        bool forcePhonemesOnUnknownCharacters = false; // consonants are syllables too
    };
    // In seconds.
    struct Syllable {
        Ref<SoundClip> clip;
        float start;     // in the word
        float clipStart; // in the clip
        float duration, fadeIn, fadeOut;
        float pitch, volume;
    };

    SpokenWord(const Sentence::Word& word, const Delivery& delivery);

    const std::vector<Syllable>& Syllables() const { return m_Syllables; }
    float Duration() const { return m_Time; } // with the pause after it

private:
    using LetterSounds = PhonemeSettings::LetterSounds;
    using Phoneme = PhonemeSettings::Phoneme;

    bool CountSyllables();
    void ReadLetters();
    bool SayVowel(size_t index); // false when the word has had all its syllables
    void SayExtraSyllables();
    char32_t ConsonantFor(size_t vowelIndex) const;
    bool IsPlosiveNext(size_t vowelIndex) const;
    bool IsVowelAt(size_t index) const;

    const LetterSounds* FindKey(char32_t consonant, char32_t vowel) const;
    std::optional<Phoneme> ChoosePhoneme(const LetterSounds& key) const;
    bool TakesAccentedClip() const;
    void Say(const LetterSounds* key, bool isPlosive = false, bool isPlosiveNext = false);
    float DrawPitch();

    const Delivery m_Delivery;
    const PhonemeSettings& m_Voice;
    std::u32string m_Letters;
    bool m_IsRisingQuestion;

    int m_Count = 0, m_Extras = 0;
    int m_Counter = 0; // vowels and extras so far
    float m_Jitter, m_FadeIn, m_FadeOut;
    float m_Time = 0;
    std::vector<Syllable> m_Syllables;
};

} // namespace game
