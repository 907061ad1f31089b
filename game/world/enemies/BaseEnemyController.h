// Whatever scenery takes for an enemy when it is hit.
#pragma once

#include "game/Game.h"

namespace game {

class BaseEnemyController : public Component {
    DESCRIBED(BaseEnemyController)

    virtual bool IsAnimatedInPhysics() const { return true; }
};

} // namespace game
