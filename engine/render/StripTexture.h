// A texture of a few colours above each other, from v = 0 up.
#pragma once

#include "engine/maths/Color.h"
#include "engine/render/Texture.h"

namespace engine {

class StripTexture : public Texture {
    DESCRIBED(StripTexture)

    void OnLoaded() override;

    std::vector<Color> colors;
};

} // namespace engine
