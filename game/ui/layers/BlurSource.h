// Marks the camera whose picture the interface blurs behind its panels. It is switched together with that camera.
#pragma once

#include "game/Game.h"

namespace game {

class BlurSource final : public Component {
    DESCRIBED(BlurSource)
};

} // namespace game
