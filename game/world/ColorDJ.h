// Holds a texture for a scene's authors; it does nothing with it.
#pragma once

#include "game/Game.h"

namespace engine {
class Texture;
}

namespace game {

class ColorDJ final : public Component {
    DESCRIBED(ColorDJ)
    Ref<Texture> TextureToModify;
};

} // namespace game
