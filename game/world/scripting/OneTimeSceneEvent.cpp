#include "game/world/scripting/OneTimeSceneEvent.h"

namespace game {

DESCRIBE(OneTimeSceneEvent) {
    BASE(PotentialStoredId);
    FIELD(OnFoundComplete);
    OPERATION(MarkEventAsComplete);
}

void OneTimeSceneEvent::OnFirstFrame() {
    if (!IsUsedUp())
        return;
    OnFoundComplete.Raise();
    GetObject().SetActive(false);
}

void OneTimeSceneEvent::MarkEventAsComplete() {
    StoreUsedUp();
    GetObject().SetActive(false);
}

} // namespace game
