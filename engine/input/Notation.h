// Reads the notation of composites, processors and interactions: "Scale(factor=0.1),InvertVector2".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct NotationTerm {
    std::string name;
    std::vector<std::pair<std::string, float>> parameters;

    float Parameter(std::string_view key, float fallback) const;
};

// Throws when the text is malformed.
std::vector<NotationTerm> ParseNotation(std::string_view text);

} // namespace engine
