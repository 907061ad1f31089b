#include "game/ui/popups/UIKillScreenFrame.h"

#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIKillScreenFrame) {
    BASE(Component);
    FIELD(m_Parts);
}

void UIKillScreenFrame::OnLateFrame() {
    for (const Ref<Object>& part : m_Parts)
        part->SetActive(PopupManager::IsKillscreenShown());
}

} // namespace game
