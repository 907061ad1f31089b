#include "engine/input/KeyLetters.h"

#include "engine/core/Unicode.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t k_Accent = U'´'; // stands on nearly every key that types one, and nobody tells which it is

KeyLetters::Layout s_Letters;
unsigned s_Version = 0;

} // namespace

char32_t KeyLetters::On(char key) {
    const auto found = s_Letters.find(key);
    return found == s_Letters.end() ? key : found->second;
}

void KeyLetters::SetLayout(Layout layout) {
    // Turkish has two letters i, and a capital for each.
    const bool isTurkish = std::ranges::any_of(layout, [](const auto& key) { return key.second == U'ı'; });
    for (auto& [key, letter] : layout)
        letter = letter == 0                   ? k_Accent
                 : letter == U'ı'              ? U'I'
                 : isTurkish && letter == U'i' ? U'İ'
                                               : ToCapitalLetter(letter);
    if (layout == s_Letters)
        return;
    s_Letters = std::move(layout);
    ++s_Version;
}

unsigned KeyLetters::Version() {
    return s_Version;
}

} // namespace engine
