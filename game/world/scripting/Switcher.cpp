/*
 * Sets two lists of objects active and inactive on entry. Leaving the trigger undoes nothing, and
 * a repeated entry just sets the same states again.
 */
#include "game/world/scripting/Switcher.h"

#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(Switcher) {
    BASE(Component);
    FIELD(objectsToEnable);
    FIELD(objectsToDisable);
    FIELD(acceptedLayer);
}

void Switcher::OnTriggerEnter(Collider& other) {
    // The layer is that of the collider's own object, not of a body it may belong to.
    if (!acceptedLayer.Has(other.GetObject().GetLayer()))
        return;
    for (const Ref<Object>& object : objectsToEnable)
        if (object)
            object->SetActive(true);
    for (const Ref<Object>& object : objectsToDisable)
        if (object)
            object->SetActive(false);
}

} // namespace game
