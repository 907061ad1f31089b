/*
 * Switches the panel's object on every call, but calls IsVisibleChanged only if the value differs.
 */
#include "game/ui/UIPanelViewBase.h"

namespace game {

DESCRIBE(UIPanelViewBase) {
    BASE(Component);
    OPERATION(IsVisible);
}

void UIPanelViewBase::SetVisible(bool isVisible) {
    GetObject().SetActive(isVisible);
    if (std::exchange(m_IsVisible, isVisible) != isVisible)
        IsVisibleChanged();
}

} // namespace game
