// Console commands that show each kind of pop-up.
#include "engine/canvas/Sprite.h"
#include "engine/console/Console.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

namespace {

using enum PopupButtonSlot;

void LogChoice(int index) {
    Log::Info("Choice popup selected option {0}", index);
}

} // namespace

CONSOLE_COMMAND("Popup.Auto", "", "Shows an auto popup that disappears on its own") {
    PopupManager::ShowAuto("Auto popup — disappears on its own");
}

// Without an active manager DebugImage gives null, and the request then ends in an error in the
// log.
CONSOLE_COMMAND("Popup.AutoImage", "", "Shows an auto popup with an image on the left and text on the right") {
    PopupManager::ShowAuto("Auto popup with an image on the left and text on the right",
                           PopupManager::k_DefaultDuration, PopupManager::DebugImage());
}

// The log line is written when the button closes the window, before the next request in the queue
// is shown.
CONSOLE_COMMAND("Popup.Confirm", "", "Shows a confirm popup closed with a button") {
    PopupManager::ShowConfirm("Confirm popup — close with the button", [] { Log::Info("Confirm popup closed"); }, "OK");
}

CONSOLE_COMMAND("Popup.Choice2", "", "Shows a choice popup with A / B options") {
    PopupManager::ShowChoice("Choice popup — pick A / B", {{"Option A", A}, {"Option B", B}}, &LogChoice);
}

CONSOLE_COMMAND("Popup.Choice3", "", "Shows a choice popup with A / B / Y options") {
    PopupManager::ShowChoice("Choice popup — pick A / B / Y", {{"Option A", A}, {"Option B", B}, {"Option Y", Y}},
                             &LogChoice);
}

// Without an active setup ShowExchange only logs an error, and the callback here never runs. It
// gets true if anything was exchanged.
CONSOLE_COMMAND("Popup.Exchange", "", "Shows the exchange popup working on the player's real coins and scrap") {
    PopupManager::ShowExchange("EXCHANGE_POPUP", PlayerCar::ActiveSetup(),
                               [](bool exchanged) { Log::Info("Exchange popup closed, exchanged: {0}", exchanged); });
}

} // namespace game
