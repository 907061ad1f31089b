// Shows a part of a set's fluff while its own object is active.
#pragma once

#include "game/Game.h"

namespace game {

class FluffInstanceSet;

class FluffToggle final : public Component {
    DESCRIBED(FluffToggle)

    void OnEnable() override { Tell(true); }
    void OnDisable() override { Tell(false); }

    Ref<FluffInstanceSet> Set;
    int Index = -1; // among its toggles

private:
    void Tell(bool active) const;
};

} // namespace game
