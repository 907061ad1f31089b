// Switches its object off again a while after it was switched on.
#pragma once

#include "game/Game.h"

namespace game {

class DisableAfterTime final : public Component {
    DESCRIBED(DisableAfterTime)

    float WaitTime = 2;

private:
    void OnEnable() override { StartRoutine(DisableLater()); }

    Routine DisableLater();
};

} // namespace game
