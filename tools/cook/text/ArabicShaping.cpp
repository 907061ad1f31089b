#include "tools/cook/text/ArabicShaping.h"

#include "engine/core/Text.h"
#include "engine/core/Unicode.h"

namespace engine {

namespace {

constexpr char32_t k_FirstLetter = 0x0621;
constexpr char32_t k_Tatweel = 0x0640;
constexpr char32_t k_Lam = 0x0644;
constexpr char32_t k_FirstForm = 0xFE80;

// How many forms each letter from U+0621 on has. They follow each other from U+FE80 on, in the order isolated, final,
// initial, medial: a letter with two forms joins only the one before it.
constexpr std::string_view k_FormCounts = "122224242444442222444444440000004444444224";

int FormCount(char32_t letter) {
    const char32_t index = letter - k_FirstLetter;
    return index < k_FormCounts.size() ? k_FormCounts[index] - '0' : 0;
}

char32_t IsolatedForm(char32_t letter) {
    char32_t form = k_FirstForm;
    for (char32_t earlier = k_FirstLetter; earlier < letter; ++earlier)
        form += FormCount(earlier);
    return form;
}

bool JoinsPrevious(char32_t letter) {
    return letter == k_Tatweel || FormCount(letter) >= 2;
}

bool JoinsNext(char32_t letter) {
    return letter == k_Tatweel || FormCount(letter) == 4;
}

// The isolated ligature of lam with this letter, or 0.
char32_t LamLigature(char32_t letter) {
    constexpr std::u32string_view alefs = U"\u0622\u0623\u0625\u0627";
    const size_t index = alefs.find(letter);
    return index == alefs.npos ? 0 : static_cast<char32_t>(0xFEF5 + 2 * index);
}

} // namespace

std::string ShapeArabic(std::string_view text) {
    std::u32string letters = ToCodePoints(text);
    bool previousJoins = false;
    for (size_t i = 0; i < letters.size(); ++i) {
        const char32_t letter = letters[i];
        if (IsArabicMark(letter)) // it doesn't come between its letter and the neighbours
            continue;
        size_t nextIndex = i + 1;
        while (nextIndex < letters.size() && IsArabicMark(letters[nextIndex]))
            ++nextIndex;
        const char32_t next = nextIndex < letters.size() ? letters[nextIndex] : 0;
        const int joinedBefore = previousJoins && JoinsPrevious(letter) ? 1 : 0;

        if (letter == k_Lam && LamLigature(next) != 0) {
            letters[i] = LamLigature(next) + joinedBefore;
            letters.erase(nextIndex, 1);
            previousJoins = false;
            continue;
        }
        if (FormCount(letter) > 0)
            letters[i] = IsolatedForm(letter) + joinedBefore + (JoinsNext(letter) && JoinsPrevious(next) ? 2 : 0);
        previousJoins = JoinsNext(letter);
    }
    return ToUtf8(letters);
}

} // namespace engine
