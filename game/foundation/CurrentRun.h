// What every room may ask about the run. The classes that decide it have their own names for it.
#pragma once

#include "game/Game.h"

namespace game {

struct CurrentRun {
    static inline PerRun<std::string> SceneName; // from the moment that it is requested
    static inline PerRun<bool> IsStoryMode = false;
    static inline PerRun<bool> IsRecorded = false, IsReplayed = false;
    static inline PerRun<bool> HasSnorkel = false; // the player's truck
};

} // namespace game
