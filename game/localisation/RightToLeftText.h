// Reorders right-to-left text for display. Numbers, Latin words, glyph tags and markup keep reading left to right.
#pragma once

#include <string>
#include <string_view>

namespace game::RightToLeftText {

// For a renderer that draws from left to right.
std::string ToVisualOrder(std::string_view text);
// For a renderer that reverses each line itself.
std::string ToLogicalOrder(std::string_view text);

} // namespace game::RightToLeftText
