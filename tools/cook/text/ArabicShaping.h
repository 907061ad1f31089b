// Joins Arabic letters when the content is built, so that the text renderer can draw one glyph for each code point.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Replaces each Arabic letter by its isolated, initial, medial or final presentation form, and lam with alef by their
// ligature. The order stays the order of reading; everything else stays as it is.
std::string ShapeArabic(std::string_view text);

} // namespace engine
