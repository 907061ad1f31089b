/*
 * Tells white space by code point and trims it from both ends of UTF-8 text, going through UTF-32
 * so that no character is cut apart.
 */
#include "engine/core/Unicode.h"

#include "engine/core/Text.h"

namespace engine {

bool IsWhiteSpace(char32_t c) {
    return (c >= 0x09 && c <= 0x0D) || c == 0x20 || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

std::string TrimWhiteSpace(std::string_view utf8) {
    const std::u32string codePoints = ToCodePoints(utf8);
    std::u32string_view rest = codePoints;
    while (!rest.empty() && IsWhiteSpace(rest.front()))
        rest.remove_prefix(1);
    // Text of nothing but blanks is empty by now and comes back empty.
    while (!rest.empty() && IsWhiteSpace(rest.back()))
        rest.remove_suffix(1);
    return ToUtf8(rest);
}

} // namespace engine
