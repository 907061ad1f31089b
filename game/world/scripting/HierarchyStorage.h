// Remembers how its object and all below it stand, and puts them back so.
#pragma once

#include "game/Game.h"
#include "game/world/scripting/SerializedTransform.h"

namespace game {

class HierarchyStorage final : public Component {
    DESCRIBED(HierarchyStorage)

    struct SavedHierarchyState {
        DESCRIBED(SavedHierarchyState)
        std::vector<Ref<Object>> SavedObjects;
        std::vector<SerializedTransform> SavedStates; // one for each
    };

    void SaveHierarchy();
    // Leaves alone what has come since, and what has left.
    void RestoreHierarchy();

    SavedHierarchyState SavedState;
};

} // namespace game
