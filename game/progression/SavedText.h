// The pieces that saved progression and achievement texts are made of. Nothing in them is escaped.
#pragma once

#include "game/Game.h"

namespace game {

inline std::vector<std::string_view> SplitDroppingEmpty(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> parts = Split(text, separator);
    std::erase(parts, "");
    return parts;
}

inline std::optional<int> ParseInt32(std::string_view text) {
    const std::optional<int64_t> number = ParseInteger(text);
    return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

} // namespace game
