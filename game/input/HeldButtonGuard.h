// Keeps a button that is held across a change of screen from acting in the new one until it is pressed anew.
#pragma once

#include "engine/input/ActionMap.h"
#include "game/Game.h"

namespace game {

class HeldButtonGuard {
public:
    // Enables the map but for the button actions whose buttons are down.
    void EnableIgnoringHeld(ActionMap& map);
    // Every frame: enables those that were let go.
    void ReleaseActionsHeldOnEnable();

private:
    std::vector<Ref<InputAction>> m_ActionsHeldOnEnable;
};

} // namespace game
