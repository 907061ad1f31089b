// A mission's row beside an offer or a summary.
#pragma once

#include "game/screens/journal/missions/UIJournal_MissionRow.h"

namespace game {

class UIJournal_Commissions_MissionButton final : public UIJournal_MissionRow {
    DESCRIBED(UIJournal_Commissions_MissionButton)

    // For its pointer events.
    void Select();
    void Focus();
};

} // namespace game
