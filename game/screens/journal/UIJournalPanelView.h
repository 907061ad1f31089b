// The journal. The panel itself doesn't exist yet.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalPanelView {
public:
    static void ResetSelectedCategory() {}
};

} // namespace game
