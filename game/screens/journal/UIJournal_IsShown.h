// The journal's animator calls this when the right page has come fully into view, and when it begins to leave.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournal_IsShown final : public Component {
    DESCRIBED(UIJournal_IsShown)

    void OnStateEnter();
    void OnStateExit();
};

} // namespace game
