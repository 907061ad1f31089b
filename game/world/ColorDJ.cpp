/*
 * Registers the component and its one texture field.
 */
#include "game/world/ColorDJ.h"

#include "engine/render/Texture.h"

namespace game {

DESCRIBE(ColorDJ) {
    BASE(Component);
    FIELD(TextureToModify);
}

} // namespace game
