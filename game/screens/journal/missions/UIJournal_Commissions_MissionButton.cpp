/*
 * A mission row that can be pressed: its two operations pass the row itself to the owning list,
 * which decides what selecting or focusing it means.
 */
#include "game/screens/journal/missions/UIJournal_Commissions_MissionButton.h"

#include "game/screens/journal/missions/UIJournal_MissionListView.h"

namespace game {

DESCRIBE(UIJournal_Commissions_MissionButton) {
    BASE(UIJournal_MissionRow);
    OPERATION(Select);
    OPERATION(Focus);
}

void UIJournal_Commissions_MissionButton::Select() {
    m_Owner->SelectMissionButton(*this);
}

void UIJournal_Commissions_MissionButton::Focus() {
    m_Owner->FocusMissionButton(*this);
}

} // namespace game
