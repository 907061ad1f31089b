/*
 * Maps written letters to speakable ones through pairs of parallel strings, and scales a word's
 * syllable count with its tempo. Accented vowels are replaced before consonants.
 */
#include "game/audio/voice/Phonetics.h"

#include "engine/core/Random.h"
#include "game/Game.h"

namespace game::Phonetics {

namespace {

// A letter at some index of `from` becomes the one at that index of `to`, so both strings must be
// equally long.
struct Table {
    std::u32string_view from, to;

    char32_t operator()(char32_t letter) const { return IsAmong(from, letter) ? to[from.find(letter)] : letter; }
};
constexpr Table k_Vowels{U"ąăęäâêôöóüơưy", U"aaeeueouuiiui"};
constexpr Table k_Consonants{U"ćßńłśdgfcbhjvqrżxźz", U"tsnwstkwkptlwklwsss"};
constexpr Table k_SoftConsonants{U"dgfcbhkjtwvqpsrxz", U"nmllnmmnnllnnlmlm"};

} // namespace

char32_t AnyOf(std::u32string_view letters) {
    return letters[Random::Range(0, int(letters.size()))];
}

char32_t SanitizeCharacter(char32_t letter) {
    return k_Consonants(k_Vowels(letter));
}

char32_t ReplaceConsonant(char32_t consonant, bool isSoftVoice) {
    const char32_t replaced = isSoftVoice ? k_SoftConsonants(consonant) : k_Consonants(consonant);
    return IsAmong(consonants, replaced) ? replaced : AnyOf(isSoftVoice ? softConsonants : consonants);
}

// Three syllables become 2 at tempo 2, 4 at 0.8 and 5 at 0.5. A count of 1 or more never drops to
// 0.
int AdjustSyllablesCount(int syllables, float tempo) {
    const auto count = float(syllables);
    if (tempo > 1.5f)
        return CeilToInt(count / 2);
    if (tempo < 0.75f)
        return syllables + CeilToInt(count / 2);
    if (tempo < 0.875f)
        return FloorToInt(1.5f * count);
    return tempo == 1 ? syllables : CeilToInt(count / 1.5f);
}

} // namespace game::Phonetics
