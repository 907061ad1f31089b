// Says for every type of vehicle component whether it starts enabled. A file lists only the exceptions.
#pragma once

#include "game/vehicle/StateDefinition.h"

namespace game {

class LOD : public Asset {
    DESCRIBED(LOD)

    float distance = 0; // m
};

class StateSettings : public Asset {
    DESCRIBED(StateSettings)

    const StateDefinition* GetDefinition(std::string_view fullComponentTypeName) const;
    // Adds an enabled definition for every type that lacks one, drops those of unknown types, and sorts.
    void Reload();
    int LODCount() const { return static_cast<int>(LODs.size()); }

    void OnLoaded() override { Reload(); }

    std::vector<StateDefinition> definitions;
    std::vector<Ref<LOD>> LODs;
};

} // namespace game
