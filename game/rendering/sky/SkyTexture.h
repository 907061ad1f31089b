// A sky that is computed from its colours when it loads: u runs once round, v from the horizon up. Its alpha is how
// much cloud there is.
#pragma once

#include "engine/maths/Color.h"
#include "engine/render/Texture.h"
#include "game/Game.h"

namespace game {

class SkyTexture final : public Texture {
    DESCRIBED(SkyTexture)

    void OnLoaded() override;

    Color Horizon, Zenith;
    float Cloudiness = 0.4f; // 0 to 1
};

} // namespace game
