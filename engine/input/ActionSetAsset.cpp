/*
 * Describes the fields of the authored types and checks an asset by building a set from it.
 */
#include "engine/input/ActionSetAsset.h"

#include "engine/input/ActionSet.h"
#include "engine/scene/Validation.h"

namespace engine {

DESCRIBE(ActionDefinition) {
    FIELD(name);
    FIELD(type);
    FIELD(id);
    FIELD(processors);
    FIELD(interactions);
}

DESCRIBE(BindingDefinition) {
    FIELD(action);
    FIELD(path);
    FIELD(name);
    FIELD(processors);
    FIELD(isComposite);
    FIELD(isPartOfComposite);
}

DESCRIBE(MapDefinition) {
    FIELD(name);
    FIELD(actions);
    FIELD(bindings);
}

DESCRIBE(ActionSetAsset) {
    BASE(Asset);
    FIELD(maps);
}

void ActionSetAsset::Validate(Validation& validation) {
    try {
        // The trial runs the same lookups as a real set and is gone at the end of the block. The
        // constructor stops at its first throw, so one error is reported at a time.
        const ActionSet trial(*this);
    } catch (const std::invalid_argument& error) {
        validation.Error("{}", error.what());
    }
}

} // namespace engine
