/*
 * Takes a snapshot of local transforms over an object tree and applies it again on request. A new
 * save replaces the old one.
 */
#include "game/world/scripting/HierarchyStorage.h"

namespace game {

DESCRIBE(HierarchyStorage::SavedHierarchyState) {
    FIELD(SavedObjects);
    FIELD(SavedStates);
}

DESCRIBE(HierarchyStorage) {
    BASE(Component);
    FIELD(SavedState);
    OPERATION(SaveHierarchy);
    OPERATION(RestoreHierarchy);
}

void HierarchyStorage::SaveHierarchy() {
    SavedState = {};
    GetObject().VisitTree([this](Object& object) {
        SavedState.SavedObjects.emplace_back(&object);
        SavedState.SavedStates.push_back(SerializedTransform::Of(object));
    });
}

void HierarchyStorage::RestoreHierarchy() {
    const auto& [objects, states] = SavedState;
    GetObject().VisitTree([&](Object& object) {
        // Objects are matched by identity, not by their place in the tree, so reordering does no
        // harm. One that isn't found gives the list's size as index and is skipped.
        const size_t index = std::ranges::find(objects, Ref<Object>(&object)) - objects.begin();
        if (index < objects.size() && index < states.size())
            states[index].ApplyTo(object);
    });
}

} // namespace game
