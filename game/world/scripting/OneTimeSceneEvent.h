// An object that is there until its event is complete; with a stored id, it then stays away for the whole run.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/saving/PotentialStoredId.h"

namespace game {

class OneTimeSceneEvent final : public PotentialStoredId {
    DESCRIBED(OneTimeSceneEvent)

    void MarkEventAsComplete();

    WiredEvent<> OnFoundComplete; // at a scene's start, to show what the event has left behind

private:
    void OnFirstFrame() override;
};

} // namespace game
