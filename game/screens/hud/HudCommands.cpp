// Console commands that clear the picture, for taking photographs.
#include "engine/console/Console.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/ui/UIManager.h"

namespace game {

// Both flags are written on each call, so a command replaces the state the last one left:
// HUD.NoSkills after HUD.Hide brings back the display and the prompts.
static void HideParts(bool hidesAll, bool hidesSkills) {
    const auto display = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay);
    // Checked before anything is set, so a failed command leaves the prompts' flag as it was.
    if (!display)
        throw CommandError("this scene has no driving display");
    display->SetHudHidden(hidesAll);
    display->SetSkillsHidden(hidesSkills);
    UIGameplayInteractionsBase::DebugForceHidden = hidesAll;
}

CONSOLE_COMMAND("HUD.Hide", "", "Hides the driving display and the prompts in the world") {
    HideParts(true, false);
}

CONSOLE_COMMAND("HUD.NoSkills", "", "Shows the driving display without its skill buttons") {
    HideParts(false, true);
}

CONSOLE_COMMAND("HUD.Normal", "", "Shows the whole driving display and the prompts") {
    HideParts(false, false);
}

} // namespace game
