// The journal. Not built yet: the panel itself doesn't exist.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournalPanelView {
public:
    static void ResetSelectedCategory() {}
};

} // namespace game
