#include "game/input/HeldButtonGuard.h"

namespace game {

constexpr float k_DoubleTapSeconds = 0.3f;

void HeldButtonGuard::EnableIgnoringHeld(ActionMap& map) {
    map.Enable();
    for (const auto& action : map.Actions()) {
        if (action->Type() != ActionType::Button || !action->IsAnyButtonDown())
            continue;
        action->Disable();
        std::erase_if(m_ActionsHeldOnEnable, [&](const HeldAction& held) { return held.action == action.get(); });
        m_ActionsHeldOnEnable.emplace_back(action.get(), Clock::UnscaledTime());
    }
}

void HeldButtonGuard::ReleaseActionsHeldOnEnable() {
    std::erase_if(m_ActionsHeldOnEnable, [](const HeldAction& held) {
        const auto& [action, since] = held;
        if (!action || !action->Map().IsEnabled())
            return true;
        if (action->IsAnyButtonDown() || Clock::UnscaledTime() < since + k_DoubleTapSeconds)
            return false;
        action->Enable();
        return true;
    });
}

} // namespace game
