// Opens the journal's offer with the J key.
#pragma once

#include "game/Game.h"

namespace game {

class TOOL_LaunchAdditionalJournalView final : public Component {
    DESCRIBED(TOOL_LaunchAdditionalJournalView)

    void OnFrame() override;
};

} // namespace game
