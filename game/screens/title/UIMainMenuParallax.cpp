/*
 * Moves three rectangles vertically, each by its own amount per button index, whenever the
 * selection changes. Targets are counted from the heights read in OnCreate, so interrupted moves
 * never add up.
 */
#include "game/screens/title/UIMainMenuParallax.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIMainMenuParallax) {
    BASE(Component);
    FIELD(m_TopPart);
    FIELD(m_MidPart);
    FIELD(m_BottomPart);
    FIELD(m_TweenDuration);
    OPERATION(OnSelectedButtonChanged);
}

namespace {
constexpr Vec3 k_ShiftPerButton{-3, -1, 5};
}

void UIMainMenuParallax::OnSelectedButtonChanged(int buttonId) {
    // Otherwise the old tween would go on writing the same heights as the new one.
    if (m_Motion)
        m_Motion->Kill();
    m_Motion = Tween::Start(*this);
    // For button 2 the top part ends 6 below its start, the middle one 2 below, and the bottom one
    // 10 above.
    const Vec3 heights = m_StartHeights + k_ShiftPerButton * float(buttonId);
    for (int index = 0; const Ref<Rectangle>& part : {m_TopPart, m_MidPart, m_BottomPart})
        m_Motion->At(0).To(part->anchoredPosition.y, heights[index++], m_TweenDuration);
}

void UIMainMenuParallax::OnCreate() {
    m_StartHeights = {m_TopPart->anchoredPosition.y, m_MidPart->anchoredPosition.y, m_BottomPart->anchoredPosition.y};
}

} // namespace game
