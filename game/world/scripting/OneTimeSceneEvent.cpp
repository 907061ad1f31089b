#include "game/world/scripting/OneTimeSceneEvent.h"

#include "game/foundation/saving/SceneStoredData.h"
#include "game/session/GameProgressController.h"

namespace game {

DESCRIBE(OneTimeSceneEvent) {
    BASE(PotentialStoredId);
    FIELD(OnFoundComplete);
    OPERATION(MarkEventAsComplete);
}

void OneTimeSceneEvent::OnFirstFrame() {
    const SceneStoredData* store = Store();
    if (!store || !store->IsObjectDestroyed(StoredId))
        return;
    OnFoundComplete.Raise();
    GetObject().SetActive(false);
}

void OneTimeSceneEvent::MarkEventAsComplete() {
    if (SceneStoredData* store = Store())
        store->SetObjectDestroyed(StoredId);
    GetObject().SetActive(false);
}

SceneStoredData* OneTimeSceneEvent::Store() const {
    return StoreState && !StoredId.empty() ? GameProgressController::StoredData() : nullptr;
}

} // namespace game
