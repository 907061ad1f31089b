/*
 * Follows the glyph in each late frame by setting the width to height times sprite aspect, so 40
 * high at 1.5 gives 60.
 */
#include "game/screens/hud/UIGlyphPlate.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIGlyphPlate) {
    BASE(Component);
    FIELD(m_Plate);
    FIELD(m_Glyph);
    FIELD(m_Ground);
}

void UIGlyphPlate::OnLateFrame() {
    m_Ground->SetEnabled(m_Glyph->sprite && m_Glyph->IsActiveAndEnabled());
    if (m_Glyph->sprite)
        m_Plate->sizeDelta.x = m_Plate->sizeDelta.y * m_Glyph->sprite->Aspect();
}

} // namespace game
