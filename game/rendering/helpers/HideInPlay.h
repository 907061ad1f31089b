// For what only authors are to see: in a running game its object switches itself off.
#pragma once

#include "game/Game.h"

namespace game {

class HideInPlay final : public Component {
    DESCRIBED(HideInPlay)

    void OnEnable() override { GetObject().SetActive(false); }
};

} // namespace game
