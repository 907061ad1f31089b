/*
 * Cuts a text into segments and joins them again for one of two kinds of renderer. Segments takes
 * a whole tag, placeholder or left-to-right run at a time, and otherwise a single character.
 * ToVisualOrder joins the segments from last to first, while ToLogicalOrder keeps their order and
 * turns the left-to-right runs round, so that the renderer's own reversal sets them right.
 */
#include "game/localisation/RightToLeftText.h"

#include "engine/core/Text.h"
#include "engine/core/Unicode.h"
#include "game/Game.h"

#include <algorithm>
#include <ranges>
#include <vector>

namespace game::RightToLeftText {

namespace {

struct Range {
    char32_t first;
    char32_t last;
};

constexpr Range k_RightToLeftScripts[] = {{0x0590, 0x08FF}, {0xFB1D, 0xFDFF}, {0xFE70, 0xFEFF}};

// The blocks that hold letters and digits; those of punctuation, symbols and private use lie between them.
constexpr Range k_LettersAndDigits[] = {
    {'0', '9'},       {'A', 'Z'},       {'a', 'z'},       {0x00AA, 0x00AA}, {0x00B5, 0x00B5}, {0x00BA, 0x00BA},
    {0x00C0, 0x00D6}, {0x00D8, 0x00F6}, {0x00F8, 0x02C1}, {0x0370, 0x1FFF}, {0x2C00, 0x2DFF}, {0x3041, 0xD7FF},
    {0xF900, 0xFDFF}, {0xFF10, 0xFF19}, {0xFF21, 0xFF3A}, {0xFF41, 0xFF5A}, {0xFF66, 0xFFDC}, {0x20000, 0x323AF}};

// The broad blocks of letters enclose the right-to-left scripts, as 0x0370 to 0x1FFF does 0x0590
// to 0x08FF, so these are taken out again.
bool IsLeftToRight(char32_t c) {
    const auto holds = [c](Range range) { return c >= range.first && c <= range.last; };
    return std::ranges::any_of(k_LettersAndDigits, holds) && std::ranges::none_of(k_RightToLeftScripts, holds);
}

size_t LeftToRightRunLength(std::u32string_view text) {
    constexpr std::u32string_view separators = U" ',-./:";
    size_t end = 0;
    while (end < text.size()) {
        if (IsLeftToRight(text[end]) || text[end] == '+' || text[end] == '%') {
            ++end;
            continue;
        }
        // A separator belongs to the run only if a left-to-right letter or digit follows, spaces
        // skipped. "10:30 " gives 5: the colon has a 3 behind it, the last space has nothing.
        const size_t next = text.find_first_not_of(' ', end + 1);
        if (separators.find(text[end]) == text.npos || next == text.npos || !IsLeftToRight(text[next]))
            break;
        end = next;
    }
    return end;
}

size_t FirstSegmentLength(std::u32string_view text) {
    if (text.starts_with(U"##"))
        return std::ranges::find_if(text, IsWhiteSpace) - text.begin();
    // Without a closing mark, find gives npos and the segment is the rest of the text.
    if (text.front() == '<')
        return std::min(text.find('>'), text.size() - 1) + 1;
    if (text.front() == '{') // a placeholder
        return std::min(text.find('}'), text.size() - 1) + 1;
    return IsLeftToRight(text.front()) ? LeftToRightRunLength(text) : 1;
}

char32_t Mirrored(char32_t c) {
    constexpr std::u32string_view pairs = U"()[]{}«»";
    const size_t index = pairs.find(c);
    // Partners stand side by side, so flipping the lowest bit of the index swaps them: ")" at 1
    // gives "(" at 0.
    return index == pairs.npos ? c : pairs[index ^ 1];
}

// The pieces that stay intact, in the order of reading, with brackets mirrored.
std::vector<std::u32string> Segments(std::string_view text) {
    const std::u32string codePoints = ToCodePoints(text);
    std::vector<std::u32string> segments;
    for (std::u32string_view rest = codePoints; !rest.empty();) {
        const size_t length = FirstSegmentLength(rest);
        segments.push_back(length == 1 ? std::u32string(1, Mirrored(rest.front()))
                                       : std::u32string(rest.substr(0, length)));
        rest.remove_prefix(length);
    }
    return segments;
}

} // namespace

std::string ToVisualOrder(std::string_view text) {
    const std::vector<std::u32string> segments = Segments(text);
    std::string result;
    for (const std::u32string& segment : std::views::reverse(segments))
        result += ToUtf8(segment);
    return result;
}

std::string ToLogicalOrder(std::string_view text) {
    std::string result;
    for (std::u32string& segment : Segments(text)) {
        // Tags, markup and placeholders begin with no letter and stay as written, so later steps
        // still find them; "42" becomes "24".
        if (IsLeftToRight(segment.front()))
            std::ranges::reverse(segment);
        result += ToUtf8(segment);
    }
    return result;
}

} // namespace game::RightToLeftText
