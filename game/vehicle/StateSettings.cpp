/*
 * Describes the stored settings of vehicle component types and, in Reload, brings the definitions
 * in line with the types that can be created.
 */
#include "game/vehicle/StateSettings.h"

#include "game/vehicle/VehicleComponent.h"

namespace game {

DESCRIBE(StateDefinition) {
    FIELD(fullName);
    FIELD(isEnabled);
    FIELD(lodIndex);
}

DESCRIBE(LOD) {
    BASE(Asset);
    FIELD(distance);
}

DESCRIBE(StateSettings) {
    BASE(Asset);
    FIELD(definitions);
    FIELD(LODs);
}

// The pointer leads into definitions, so Reload makes it invalid.
const StateDefinition* StateSettings::GetDefinition(std::string_view fullComponentTypeName) const {
    const auto found = std::ranges::find(definitions, fullComponentTypeName, &StateDefinition::fullName);
    return found == definitions.end() ? nullptr : &*found;
}

void StateSettings::Reload() {
    // Built apart, because GetDefinition still reads the old list. Known types keep their
    // settings, new ones start enabled at all levels of detail, and entries without a matching
    // type fall away.
    std::vector<StateDefinition> complete;
    for (const TypeInfo* type : TypeInfo::All()) {
        if (type == &VehicleComponent::StaticType() || !type->IsA(VehicleComponent::StaticType()) || !type->CanCreate())
            continue;
        const StateDefinition* known = GetDefinition(type->Name());
        complete.push_back(known ? *known : StateDefinition{.fullName = std::string(type->Name()), .isEnabled = true});
    }
    definitions = std::move(complete);
}

} // namespace game
