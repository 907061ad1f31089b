// An object that is there until its event is complete; with a stored id, it then stays away for the whole run.
#pragma once

#include "game/foundation/saving/PotentialStoredId.h"

namespace game {

class OneTimeSceneEvent final : public PotentialStoredId {
    DESCRIBED(OneTimeSceneEvent)

    void MarkEventAsComplete();

private:
    void OnFirstFrame() override;
};

} // namespace game
