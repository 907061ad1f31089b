// Reads the texts on the screen as a proofreader would.
#pragma once

#include <string>
#include <string_view>

namespace game {

class ShownTexts {
public:
    // A line, which names the language, for each text that doesn't fit, is cut off, is in the wrong order, or shows a
    // key or a tag.
    static std::string Faults(std::string_view language);
};

} // namespace game
