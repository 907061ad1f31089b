/*
 * Builds a word's syllables entirely in the constructor; afterwards they are only read. The
 * letters are reduced to speakable ones, the tempo sets how many syllables there are, and then
 * each vowel is joined with a nearby consonant into a key such as "ka". Say picks a clip for the
 * key, works out its timing, pitch and volume, and moves m_Time on. m_Count is the planned number
 * of syllables and m_Counter the current one; together they decide accent, stress, stretching and
 * when to stop.
 */
#include "game/audio/voice/SpokenWord.h"

#include "engine/core/Random.h"
#include "engine/core/Unicode.h"
#include "game/audio/voice/Phonetics.h"

namespace game {

using namespace Phonetics;

namespace {

constexpr float k_StretchedSyllable = 0.3f; // s of its clip
constexpr float k_LowestPitch = 0.05f;
constexpr char32_t k_FirstSpokenCharacter = 41;

template <class T>
const T& AnyIn(const std::vector<T>& list) {
    // The list must not be empty, since there would be no valid index to draw.
    return list[Random::Range(0, int(list.size()))];
}

} // namespace

SpokenWord::SpokenWord(const Sentence::Word& word, const Delivery& delivery)
    : m_Delivery(delivery), m_Voice(delivery.voice), m_Letters(word.letters), m_IsRisingQuestion(word.isRisingQuestion),
      m_Jitter(Random::Range(0.0f, 0.1f)), m_FadeIn(m_Voice.VolumeFadeDuration / delivery.tempo), m_FadeOut(m_FadeIn) {
    // Comes before the count, because only the five plain vowels are recognised: "y" counts as a
    // syllable once it is "i".
    std::ranges::transform(m_Letters, m_Letters.begin(), SanitizeCharacter);
    // A word without syllables keeps a duration of 0, and its pause is dropped too.
    if (!CountSyllables())
        return;
    ReadLetters();

    // The usual gap is added only if the word reached its planned count; the pause is added either
    // way. A question doubles both.
    const float gap = (m_Counter >= m_Count ? m_Voice.PhonemeOffset : 0) + delivery.pauseTime;
    const bool isQuestion = word.isRisingQuestion || word.isFallingQuestion;
    m_Time += delivery.tempo * Random::Range(0.8f, 1.2f) * gap * (isQuestion ? 2 : 1);
}

bool SpokenWord::CountSyllables() {
    const int written = int(std::ranges::count_if(m_Letters, [](char32_t letter) {
        return IsAmong(vowels, letter) || (!IsOtherPunctuation(letter) && !IsLatinLetter(letter));
    }));
    // "banana" has 3 vowels; at tempo 0.5 the count is 5, of which 2 are extras. In fast speech
    // m_Extras is negative, and no extras are said.
    m_Count = AdjustSyllablesCount(written, m_Delivery.tempo);
    m_Extras = m_Count - written;
    m_Count -= m_Voice.limitPhonemesCount;
    return m_Count >= 1;
}

void SpokenWord::ReadLetters() {
    const std::vector<LetterSounds>& keys = m_Delivery.keys;
    for (size_t i = 0; i < m_Letters.size(); ++i) {
        const char32_t letter = m_Letters[i];
        if (IsVowelAt(i)) {
            if (!SayVowel(i))
                return;
            // All extras follow the first spoken vowel: "banana" with 2 extras becomes "pa", two
            // others, "na", "na".
            SayExtraSyllables();
        } else if (!IsOtherPunctuation(letter) && letter >= k_FirstSpokenCharacter && !keys.empty() &&
                   (m_Delivery.forcePhonemesOnUnknownCharacters || !IsLatinLetter(letter))) {
            // The remainder gives a character the same sound each time, as long as the list of
            // keys stays the same.
            Say(&keys[letter % keys.size()]);
        }
    }
}

bool SpokenWord::SayVowel(size_t index) {
    const char32_t consonant = ConsonantFor(index);
    // The counter goes up before Say, which relies on it for accent and stress. The vowel after
    // the last planned one stops the word.
    if (++m_Counter > m_Count)
        return false;
    Say(FindKey(consonant, m_Letters[index]), IsAmong(plosiveConsonants, consonant), IsPlosiveNext(index));
    return true;
}

void SpokenWord::SayExtraSyllables() {
    // Leaves "l" or "m" with "a", "o", "e" or "i"; FindKey may still come back empty, and then Say
    // does nothing.
    const auto anyButLast = [](std::u32string_view letters) { return AnyOf(letters.substr(0, letters.size() - 1)); };
    for (; m_Extras > 0 && !m_Delivery.keys.empty(); --m_Extras) {
        ++m_Counter;
        if (m_Voice.disableHardPhonemes) {
            const char32_t consonant = anyButLast(softConsonants);
            Say(FindKey(consonant, anyButLast(vowels)));
        } else {
            Say(&AnyIn(m_Delivery.keys));
        }
    }
}

// The letter before the vowel; failing that, the one after it; failing that, any.
char32_t SpokenWord::ConsonantFor(size_t index) const {
    // Stays 0 for a vowel between two vowels; ReplaceConsonant knows no counterpart for it and
    // draws one. "an" is spoken as "na", with the consonant taken from behind.
    char32_t consonant = 0;
    if (index > 0 && !IsVowelAt(index - 1))
        consonant = m_Letters[index - 1];
    else if (index + 1 < m_Letters.size() && !IsVowelAt(index + 1))
        consonant = m_Letters[index + 1];
    else if (index == 0 || index + 1 == m_Letters.size())
        consonant = AnyOf(consonants);
    return ReplaceConsonant(consonant, m_Voice.disableHardPhonemes);
}

bool SpokenWord::IsPlosiveNext(size_t index) const {
    // What counts is the consonant of the next vowel, not the next letter: after the first "a" of
    // "anka" it is "k".
    const size_t next = m_Letters.find_first_of(vowels, index + 1);
    return next != m_Letters.npos && IsAmong(plosiveConsonants, ConsonantFor(next));
}

bool SpokenWord::IsVowelAt(size_t index) const {
    return IsAmong(vowels, m_Letters[index]);
}

// Points into the delivery's own list, and is null if the voice has no such key.
const SpokenWord::LetterSounds* SpokenWord::FindKey(char32_t consonant, char32_t vowel) const {
    const auto key =
        std::ranges::find(m_Delivery.keys, ToUtf8(std::u32string{consonant, vowel}), &LetterSounds::Letter);
    return key == m_Delivery.keys.end() ? nullptr : &*key;
}

std::optional<SpokenWord::Phoneme> SpokenWord::ChoosePhoneme(const LetterSounds& key) const {
    // A voice with random sounds ignores the key's clips, and keeps the default trim and volume of
    // a Phoneme.
    if (!m_Voice.randomSounds.empty())
        return Phoneme{.phonemeClip = PickRandom(m_Voice.randomSounds)};
    if (key.Basic.empty())
        return std::nullopt;

    const bool isAccented = !m_Voice.useOnlyBasicPhonemes && TakesAccentedClip();
    if (!key.Accented.empty())
        return AnyIn(isAccented != m_Voice.reverseAccents ? key.Accented : key.Basic);
    // Without accented clips, the second basic one stands in for them.
    if (isAccented)
        return key.Basic[key.Basic.size() > 1];
    // With two basic clips the second is kept for accents, so plain syllables use the first; from
    // three on, any will do.
    return key.Basic.size() <= 2 ? key.Basic.front() : AnyIn(key.Basic);
}

bool SpokenWord::TakesAccentedClip() const {
    if (m_Count == 1)
        return m_IsRisingQuestion;
    // Of 5 syllables the first and the fourth are accented; in a rising question only the first.
    return m_Counter == 1 || (m_Count > 3 && m_Counter == m_Count - 1 && !m_IsRisingQuestion);
}

void SpokenWord::Say(const LetterSounds* key, bool isPlosive, bool isPlosiveNext) {
    const std::optional<Phoneme> phoneme = key ? ChoosePhoneme(*key) : std::nullopt;
    const Ref<SoundClip> clip = phoneme ? phoneme->phonemeClip : nullptr;
    // A skipped syllable takes no time, though m_Counter has already counted it.
    if (!clip || (m_Voice.ignoreRepetition && !m_Syllables.empty() && m_Syllables.back().clip == clip))
        return;

    // A letter the voice doesn't list gives the list's size as its group, and ofGroup then returns
    // the neutral value, as it does for a list that is too short.
    const size_t group = std::ranges::find(m_Voice.consonants, key->Letter.substr(0, 1)) - m_Voice.consonants.begin();
    const auto ofGroup = [&](const std::vector<float>& values, float otherwise) {
        return group < std::min(values.size(), m_Voice.consonants.size()) ? values[group] : otherwise;
    };
    const float offset = ofGroup(m_Voice.LetterGroupOffsets, 0) + m_Voice.PhonemePlaybackStart + phoneme->offsetStart +
                         key->offsetGroupStart;
    // The offsets are in milliseconds, the clip's length in seconds.
    const float clipStart = Clamp(offset / 1000, 0, clip->Length());

    float share = m_Voice.PhonemeProcentagePlayback * phoneme->trimEnd;
    float gap = (isPlosiveNext ? m_Voice.PlosiveOffset : m_Voice.PhonemeOffset) / m_Delivery.tempo;
    if (m_Delivery.isLastWord && m_Counter == m_Count && m_Voice.stretchLastSyllable) {
        // A clip of 1.5 s gets a share of 0.2, and one shorter than 0.3 s is played whole.
        share = std::min(k_StretchedSyllable / clip->Length(), 1.0f);
        gap = 0;
    }
    // Must come before the volume, because a stressed syllable changes m_Jitter here.
    const float pitch = DrawPitch();
    // A higher pitch plays faster: half of a 0.4 s clip lasts 0.16 s at pitch 1.25.
    const float duration = share * (clip->Length() - clipStart) / pitch;

    m_FadeIn = Clamp(isPlosive ? m_Voice.PlosiveFadeInDuration / m_Delivery.tempo : m_FadeIn, 0, duration);
    m_FadeOut = Clamp(m_FadeOut, 0, duration);
    const float volume =
        (0.8f + m_Jitter) * key->volume * phoneme->volume * ofGroup(m_Voice.LetterGroupVolumes, 1) * m_Voice.BaseVolume;
    // A word begins at full volume, unless it begins with a plosive.
    const float fadeIn = m_Syllables.empty() && !isPlosive ? 0 : m_FadeIn;
    m_Syllables.push_back({clip, m_Time, clipStart, duration, fadeIn, m_FadeOut, pitch, volume});
    // A negative gap lets syllables overlap, but the next one never starts before this one does.
    m_Time += duration + Clamp(gap, -duration, duration);
}

// A stressed syllable is higher, and makes the rest of its word louder.
float SpokenWord::DrawPitch() {
    const bool isStressed = m_Count == 1 || m_Counter == m_Count - 1;
    if (isStressed)
        m_Jitter = Random::Range(0.1f, 0.2f);
    const float lift = isStressed ? m_Voice.PitchVariance + Random::Range(0.0f, m_Voice.pitchAccent)
                                  : Random::Range(0.0f, m_Voice.PitchVariance);
    // An intonation of 0.5 is neutral; 0.75 with a variance of 0.2 raises the pitch by 0.05.
    const float melody = m_Voice.sentencePitchVariance * (m_Delivery.intonation - 0.5f);
    // The lower limit keeps the pitch above zero, since Say divides by it.
    return std::max(1 + m_Voice.BasePitch + melody + lift, k_LowestPitch);
}

} // namespace game
