/*
 * Parses hex colours, rejecting a wrong length or any character that isn't a hex digit.
 */
#include "engine/maths/Color.h"

#include <charconv>

namespace engine {

std::optional<Color> Color::FromHex(std::string_view hex) {
    if (hex.starts_with('#'))
        hex.remove_prefix(1);
    uint32_t bits = 0;
    const char* end = hex.data() + hex.size();
    if ((hex.size() != 6 && hex.size() != 8) || std::from_chars(hex.data(), end, bits, 16).ptr != end)
        return std::nullopt;
    // For "e8523a80" the shift leaves e8523a, and 80 becomes alpha 128 / 255, about 0.5.
    return hex.size() == 6 ? FromRgb(bits) : FromRgb(bits >> 8, float(bits & 255) / 255);
}

} // namespace engine
