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
    FIELD(m_NextButton);
    FIELD(m_Parts);
}

void UIPopupButtonAccent::OnLateFrame() {
    const bool isMain = !m_NextButton || !m_NextButton->IsActiveSelf();
    for (const Part& part : m_Parts)
        part.Graphic->color = (isMain ? part.Main : part.Plain).WithAlpha(part.Graphic->color.a);
}

} // namespace game
