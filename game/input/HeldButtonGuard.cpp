#include "game/input/HeldButtonGuard.h"

#include <algorithm>

namespace game {

void HeldButtonGuard::EnableIgnoringHeld(ActionMap& map) {
    map.Enable();
    for (const auto& action : map.Actions()) {
        if (action->Type() != ActionType::Button || !action->IsAnyButtonDown())
            continue;
        action->Disable();
        if (const Ref<InputAction> held = action.get(); std::ranges::count(m_Held, held) == 0)
            m_Held.push_back(held);
    }
}

void HeldButtonGuard::ReleaseActionsHeldOnEnable() {
    std::erase_if(m_Held, [](const Ref<InputAction>& action) {
        if (!action || !action->Map().IsEnabled())
            return true;
        if (action->IsAnyButtonDown())
            return false;
        action->Enable();
        return true;
    });
}

} // namespace game
