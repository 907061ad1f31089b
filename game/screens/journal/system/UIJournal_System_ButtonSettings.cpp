/*
 * Calls back into the owning view, which must have been set through Init, to open the settings.
 */
#include "game/screens/journal/system/UIJournal_System_ButtonSettings.h"

#include "game/screens/journal/system/UIJournal_SystemView.h"

namespace game {

DESCRIBE(UIJournal_System_ButtonSettings) {
    BASE(UIJournal_System_ViewButton);
}

void UIJournal_System_ButtonSettings::ExecuteMethod() {
    m_Owner->OpenSettings();
}

} // namespace game
