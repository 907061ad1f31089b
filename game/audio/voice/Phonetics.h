// How written letters become the eight consonants and five vowels that a voice can speak.
#pragma once

#include <string_view>

namespace game::Phonetics {

inline constexpr std::u32string_view vowels = U"aoeiu";
inline constexpr std::u32string_view consonants = U"kpsltnmw";
inline constexpr std::u32string_view plosiveConsonants = U"kpt";
inline constexpr std::u32string_view softConsonants = U"lmn";

inline bool IsAmong(std::u32string_view letters, char32_t letter) {
    return letters.find(letter) != letters.npos;
}
char32_t AnyOf(std::u32string_view letters);

// A small letter becomes the nearest that can be spoken; anything else stays.
char32_t SanitizeCharacter(char32_t letter);
// Always one of the consonants: what has no counterpart becomes any.
char32_t ReplaceConsonant(char32_t consonant, bool isSoftVoice);
// Fast speech swallows syllables, and slow speech adds some.
int AdjustSyllablesCount(int syllables, float tempo);

} // namespace game::Phonetics
