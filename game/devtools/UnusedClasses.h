// The classes that no content and no other source uses, so that nobody takes them for a part of the running game.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"

#include <map>
#include <set>

namespace game {

class UnusedClasses {
public:
    // By the folder of their sources.
    using List = std::map<std::string, std::set<std::string>>;

    static List Find(const Path& project);
};

} // namespace game
