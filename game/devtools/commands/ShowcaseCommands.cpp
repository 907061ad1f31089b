// The console's commands for the countdown at a fair.
#include "engine/console/Console.h"
#include "game/screens/showcase/DemoAndDebug.h"

namespace game {

CONSOLE_COMMAND("SetTimer", "SECONDS", "Sets the demo timer to given amount of seconds") {
    DemoAndDebug::SetTimer(line.Number(0));
}

CONSOLE_COMMAND("ShowTimer", "", "Shows the timer in the UI") {
    DemoAndDebug::ShowTimer();
}

CONSOLE_COMMAND("HideTimer", "", "Hides the timer in the UI") {
    DemoAndDebug::HideTimer();
}

} // namespace game
