// The game's keys as the platform's overlay shows them, context by context. Its labels are always English.
#pragma once

#include "engine/platform/InputMapping.h"
#include "game/Game.h"
#include "game/input/InputType.h"

#include <map>

namespace game {

class GpgInputMapBuilder {
public:
    static constexpr std::string_view InputMapVersion = "1.1.0";

    struct Result {
        InputMapping::Map Map;
        std::map<InputType, InputMapping::Context> Contexts;
        InputMapping::Context TutorialContext; // while input is muted
    };

    static Result Build();
};

} // namespace game
