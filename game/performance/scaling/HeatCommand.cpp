// The command that scripts what a phone says of its heat and load.
#include "engine/console/Console.h"
#include "engine/render/scaling/ScriptedProvider.h"
#include "game/Game.h"

namespace game {

// Hands the scripted provider a warning level and an action made from the two numbers.
CONSOLE_COMMAND("heat", "LEVEL [LOAD]",
                "A phone's heat, from 0 to 2 (throttling), and its load: 1 too high, -1 low. The first time, it takes "
                "a new start.") {
    const int level = line.Integer(0), load = line.Count() > 1 ? line.Integer(1) : 0;
    // Checked before the cast below, which would take any number.
    if (level < 0 || level > int(WarningLevel::Throttling))
        throw CommandError("the level is 0, 1 or 2");
    // Only the load's sign counts, so 5 acts as 1. A load of 0, or none, gives Stale.
    ScriptedProvider::Script({WarningLevel(level), load > 0   ? PerformanceAction::Decrease
                                                   : load < 0 ? PerformanceAction::Increase
                                                              : PerformanceAction::Stale});
}

} // namespace game
