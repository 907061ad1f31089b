#include "game/input/HeldButtonGuard.h"

#include "engine/core/Lists.h"

#include <algorithm>

namespace game {

void HeldButtonGuard::EnableIgnoringHeld(ActionMap& map) {
    map.Enable();
    for (const auto& action : map.Actions())
        if (action->Type() == ActionType::Button)
            IgnoreIfHeld(*action);
}

void HeldButtonGuard::IgnoreIfHeld(InputAction& action) {
    if (!action.IsAnyButtonDown())
        return;
    action.Disable();
    AddOnce(m_Held, &action);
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
