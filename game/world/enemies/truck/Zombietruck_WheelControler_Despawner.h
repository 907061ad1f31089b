// Switches a boss's wheels off when it is told to.
#pragma once

#include "game/Game.h"

namespace game {

class Zombietruck_WheelControler_Despawner final : public Component {
    DESCRIBED(Zombietruck_WheelControler_Despawner)

    void DisableWheelControllers() const;

    std::vector<Ref<Object>> WheelControllers;
};

} // namespace game
