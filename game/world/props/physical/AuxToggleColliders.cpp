/*
 * Runs once, on the first frame, and pairs the two objects' colliders by their place in each list.
 */
#include "game/world/props/physical/AuxToggleColliders.h"

#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(AuxToggleColliders) {
    BASE(Component);
    FIELD(colliderIndex);
    FIELD(dependentObject);
}

void AuxToggleColliders::OnFirstFrame() {
    if (!dependentObject || !dependentObject->IsActiveSelf())
        return;
    const auto own = GetObject().GetAll<Collider>(), others = dependentObject->GetAll<Collider>();
    // Lists of different length can't be paired by index, so nothing is changed.
    if (own.size() != others.size() || colliderIndex < 0 || colliderIndex >= std::ssize(own))
        return;
    // The twin's state has to be read before the next line switches it off.
    own[colliderIndex]->SetEnabled(others[colliderIndex]->IsEnabled());
    others[colliderIndex]->SetEnabled(false);
}

} // namespace game
