/*
 * Enables a map, then turns the held buttons' actions off again and lists them until a later frame
 * finds them released.
 */
#include "game/input/HeldButtonGuard.h"

#include "engine/core/Lists.h"

namespace game {

void HeldButtonGuard::EnableIgnoringHeld(ActionMap& map) {
    map.Enable();
    for (const auto& action : map.Actions()) {
        if (action->Type() != ActionType::Button || !action->IsAnyButtonDown())
            continue;
        action->Disable();
        AddOnce(m_ActionsHeldOnEnable, action.get());
    }
}

void HeldButtonGuard::ReleaseActionsHeldOnEnable() {
    std::erase_if(m_ActionsHeldOnEnable, [](const Ref<InputAction>& action) {
        // Dropped without enabling, so an action isn't switched on by itself after its map went
        // off.
        if (!action || !action->Map().IsEnabled())
            return true;
        if (action->IsAnyButtonDown())
            return false;
        action->Enable();
        return true;
    });
}

} // namespace game
