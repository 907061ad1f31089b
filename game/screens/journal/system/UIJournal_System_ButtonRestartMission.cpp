/*
 * Leaves the question, the later recheck and the restart itself to the base class's
 * ConfirmRestart.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonRestartMission.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonRestartMission) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonRestartMission::ExecuteMethod() {
    ConfirmRestart();
}

} // namespace game
