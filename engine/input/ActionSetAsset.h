// The authored form of an action set. Each `ActionSet` that is built from it has its own state and bindings.
#pragma once

#include "engine/input/InputAction.h"
#include "engine/scene/Asset.h"

namespace engine {

struct ActionDefinition {
    DESCRIBED(ActionDefinition)

    std::string name;
    ActionType type = ActionType::Button;
    std::string id;
    std::string processors;
    std::string interactions;
};

// A composite is followed by its parts.
struct BindingDefinition {
    DESCRIBED(BindingDefinition)

    std::string action;
    std::string path; // of a control; for a composite, its kind
    std::string name; // for a part, its role
    std::string processors;
    bool isComposite = false;
    bool isPartOfComposite = false;
};

struct MapDefinition {
    DESCRIBED(MapDefinition)

    std::string name;
    std::vector<ActionDefinition> actions;
    std::vector<BindingDefinition> bindings;
};

class ActionSetAsset : public Asset {
    DESCRIBED(ActionSetAsset)

    void Validate(Validation& validation) override;

    std::vector<MapDefinition> maps;
};

} // namespace engine
