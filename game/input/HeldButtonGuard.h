// Keeps a button that is held across a change of screen from acting in the new one until it is pressed anew. The second
// tap of a double one is no such press.
#pragma once

#include "engine/input/ActionMap.h"
#include "game/Game.h"

namespace game {

class HeldButtonGuard {
public:
    // Enables the map but for the button actions whose buttons are down.
    void EnableIgnoringHeld(ActionMap& map);
    // Every frame: enables those that were let go, once nobody can be in the middle of a double tap.
    void ReleaseActionsHeldOnEnable();

private:
    struct HeldAction {
        Ref<InputAction> action;
        float since; // unscaled time
    };
    std::vector<HeldAction> m_ActionsHeldOnEnable;
};

} // namespace game
