/*
 * Registers a console command that flips a shared static switch and logs its new state, and a
 * startup hook that turns the switch off again.
 */
#include "game/devtools/DemoAndDebug.h"

#include "engine/console/Console.h"
#include "game/Game.h"

namespace game {

STARTUP_HOOK(Registration, DemoAndDebug::ResetStatics);

CONSOLE_COMMAND("AllowNoCargo", "",
                "Toggles a debug bypass that lets mission steps complete even without the required cargo (Story Mode "
                "does this by default)") {
    DemoAndDebug::AllowNoCargo = !DemoAndDebug::AllowNoCargo;
    Log::Info("[CHEAT] AllowNoCargo: {}", DemoAndDebug::AllowNoCargo ? "ON" : "OFF");
}

} // namespace game
