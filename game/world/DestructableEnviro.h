// Scenery that breaks. Not built yet: there is none.
#pragma once

#include "game/Game.h"

namespace game {

class DestructableEnviro final : public Component {
    DESCRIBED(DestructableEnviro)

    static inline bool IsUsingRam = false; // the player has a ram, and lower speeds break things

    Ref<Object> HealthyRoot; // what shows while it is whole
};

} // namespace game
