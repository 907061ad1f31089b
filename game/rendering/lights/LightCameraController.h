// Marks the object that carries a camera's texture-offset light. It does nothing itself.
#pragma once

#include "game/Game.h"

namespace game {

class LightCameraController final : public Component {
    DESCRIBED(LightCameraController)
};

} // namespace game
