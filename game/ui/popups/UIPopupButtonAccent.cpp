/*
 * Gives each listed graphic its main or plain colour but keeps its present alpha, so that dimming
 * done elsewhere survives a repaint.
 */
#include "game/ui/popups/UIPopupButtonAccent.h"

#include "engine/canvas/Graphic.h"

namespace game {

DESCRIBE(UIPopupButtonAccent::Part) {
    FIELD(Graphic);
    FIELD(Plain);
    FIELD(Main);
}

DESCRIBE(UIPopupButtonAccent) {
    BASE(Component);
    FIELD(m_Parts);
}

void UIPopupButtonAccent::SetMain(bool isMain) const {
    for (const Part& part : m_Parts)
        part.Graphic->color = (isMain ? part.Main : part.Plain).WithAlpha(part.Graphic->color.a);
}

} // namespace game
