// White space as Unicode counts it, the no-break and ideographic spaces included.
#pragma once

#include <string>
#include <string_view>

namespace engine {

bool IsWhiteSpace(char32_t codePoint);
std::string TrimWhiteSpace(std::string_view utf8);

} // namespace engine
