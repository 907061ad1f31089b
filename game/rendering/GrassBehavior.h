// A plant that bends under the truck and swings back. Not built yet: nothing bends.
#pragma once

#include "game/Game.h"

namespace game {

class GrassBehavior : public Component {
public:
    Quat m_OriginalRotation; // local, at rest
};

} // namespace game
