/*
 * Owns a group of input actions, finds them by name or id and switches them together. Each action
 * lives in its own allocation, so references from Add and Get stay valid as the list grows.
 */
#include "engine/input/ActionMap.h"

#include "engine/input/ActionSet.h"

#include <stdexcept>

namespace engine {

InputAction& ActionMap::Add(std::string name, ActionType type, std::string id, std::string_view processors,
                            std::string_view interactions) {
    return *m_Actions.emplace_back(
        std::make_unique<InputAction>(*this, std::move(name), std::move(id), type, processors, interactions));
}

InputAction* ActionMap::Find(std::string_view nameOrId) const {
    // The first match in order of adding wins. An empty text never matches by id, since actions
    // may have been added without one.
    for (const auto& action : m_Actions)
        if (action->Name() == nameOrId || (!nameOrId.empty() && action->Id() == nameOrId))
            return action.get();
    return nullptr;
}

InputAction& ActionMap::Get(std::string_view nameOrId) const {
    if (InputAction* action = Find(nameOrId))
        return *action;
    throw std::invalid_argument("The map \"" + m_Name + "\" has no action \"" + std::string(nameOrId) + "\"");
}

void ActionMap::Enable() {
    // Stays false once the set is disposed.
    m_Enabled = !m_Set.IsDisposed();
    for (const auto& action : m_Actions)
        action->Enable();
}

void ActionMap::Disable() {
    m_Enabled = false;
    for (const auto& action : m_Actions)
        action->Disable();
}

} // namespace engine
