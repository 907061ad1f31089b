/*
 * Switches its object off on completion, and again on the first frame if the store says it was
 * used up.
 */
#include "game/world/scripting/OneTimeSceneEvent.h"

namespace game {

DESCRIBE(OneTimeSceneEvent) {
    BASE(PotentialStoredId);
    OPERATION(MarkEventAsComplete);
}

void OneTimeSceneEvent::OnFirstFrame() {
    if (IsUsedUp())
        GetObject().SetActive(false);
}

void OneTimeSceneEvent::MarkEventAsComplete() {
    StoreUsedUp();
    GetObject().SetActive(false);
}

} // namespace game
