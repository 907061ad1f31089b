// Kinds of characters as Unicode counts them.
#pragma once

#include <string>
#include <string_view>

namespace engine {

bool IsOtherPunctuation(char32_t codePoint); // marks that are no brackets, dashes or curved quotes
bool IsLatinLetter(char32_t codePoint);
bool IsArabicMark(char32_t codePoint); // a vowel sign over or under a letter
// Of the Latin, Greek and Cyrillic alphabets.
char32_t ToSmallLetter(char32_t codePoint);
char32_t ToCapitalLetter(char32_t codePoint);

bool IsWhiteSpace(char32_t codePoint); // the no-break and ideographic spaces too
std::string TrimWhiteSpace(std::string_view utf8);

} // namespace engine
