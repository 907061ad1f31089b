/*
 * Registers the two glyph ids with the description of the component.
 */
#include "game/input/adjusters/UIInputAdjusterTextWithImages.h"

namespace game {

DESCRIBE(UIInputAdjusterTextWithImages) {
    BASE(UIInputAdjusterBase);
    FIELD(m_GamepadImageId);
    FIELD(m_KeyboardImageId);
}

} // namespace game
