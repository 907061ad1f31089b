// A mission's row in the category of missions.
#pragma once

#include "game/screens/journal/missions/UIJournal_MissionRow.h"

namespace game {

class UIJournal_Missions_MissionButton final : public UIJournal_MissionRow {
    DESCRIBED(UIJournal_Missions_MissionButton)

    // For its pointer events.
    void Select();
    void Focus();
};

} // namespace game
