// Keeps a button that is held across a change of screen from acting in the new one until it is pressed anew.
#pragma once

#include "engine/input/ActionMap.h"
#include "game/Game.h"

namespace game {

class HeldButtonGuard {
public:
    // Enables the map but for the button actions whose buttons are down.
    void EnableIgnoringHeld(ActionMap& map);
    void IgnoreIfHeld(InputAction& action);
    // Every frame: enables those that were let go.
    void ReleaseActionsHeldOnEnable();
    void Clear() { m_Held.clear(); }

private:
    std::vector<Ref<InputAction>> m_Held;
};

} // namespace game
