// Where the truck starts when there is no checkpoint.
#pragma once

#include "game/Game.h"

namespace game {

class InitialCarSpawnPoint final : public Component {
    DESCRIBED(InitialCarSpawnPoint)

    static Ref<InitialCarSpawnPoint> ActiveInstance() { return s_ActiveInstance; }

    void OnCreate() override { s_ActiveInstance = this; }

private:
    static inline Ref<InitialCarSpawnPoint> s_ActiveInstance;
};

} // namespace game
