// The actions that are switched on and off together, such as those of a menu.
#pragma once

#include "engine/input/InputAction.h"

#include <memory>

namespace engine {

class ActionSet;

class ActionMap : public Entity {
public:
    // Made by `ActionSet::AddMap`.
    ActionMap(ActionSet& set, std::string name) : m_Set(set), m_Name(std::move(name)) {}

    const std::string& Name() const { return m_Name; }
    ActionSet& Set() const { return m_Set; }

    InputAction& Add(std::string name, ActionType type, std::string id = {}, std::string_view processors = {},
                     std::string_view interactions = {});
    std::span<const std::unique_ptr<InputAction>> Actions() const { return m_Actions; }
    InputAction* Find(std::string_view nameOrId) const;
    // Throws when there is no such action.
    InputAction& Get(std::string_view nameOrId) const;

    // Enables all its actions, also those that were disabled singly.
    void Enable();
    void Disable();
    // What it was last told; single actions may differ.
    bool IsEnabled() const { return m_Enabled; }

private:
    ActionSet& m_Set;
    std::string m_Name;
    std::vector<std::unique_ptr<InputAction>> m_Actions;
    bool m_Enabled = false;
};

} // namespace engine
