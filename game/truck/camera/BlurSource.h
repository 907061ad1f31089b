// Marks the camera whose picture the interface blurs behind its panels. It is switched together with that camera.
#pragma once

#include "engine/render/effects/CameraBlur.h"
#include "game/Game.h"

namespace game {

class BlurSource final : public CameraBlur {
    DESCRIBED(BlurSource)
};

} // namespace game
