// Scenery that breaks. Not built yet: there is none.
#pragma once

#include "game/Game.h"

namespace game {

class BaseEnemyController;

class DestructableEnviro final : public Component {
    DESCRIBED(DestructableEnviro)

    static void RegisterAIController(int bodyId, Ref<BaseEnemyController> controller) {}
    static void UnregisterAIController(int bodyId) {}

    static inline bool IsUsingRam = false; // the player has a ram, and lower speeds break things

    Ref<Object> HealthyRoot; // what shows while it is whole
};

} // namespace game
