// The garage's stage. Not built yet: only what the opener of a visit needs of it exists.
#pragma once

#include "game/Game.h"

namespace game {

class GarageManager : public Component {
public:
    static Ref<GarageManager> Instance() { return nullptr; }

    Event<> GarageClosed;
    // Set by whoever opens a visit, and used up when it closes.
    Ref<Object> RespawnPoint, DroppedCargoZone;
};

} // namespace game
