#include "game/ui/popups/UIKillScreenFrame.h"

#include "engine/canvas/Text.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIKillScreenFrame) {
    BASE(Component);
    FIELD(m_Parts);
    FIELD(m_Signs);
    FIELD(m_Message);
    FIELD(m_SignRoom);
}

void UIKillScreenFrame::OnLateFrame() {
    if (!Turn::IsLeavingScene) // which every answer does: the view stays grey until it is dark
        for (const Ref<Object>& part : m_Parts)
            part->SetActive(PopupManager::IsKillscreenShown());
    if (m_Signs->IsActive() && std::ranges::any_of(m_Signs->Children(), &Object::IsActive))
        m_Message->margins.left = m_Message->margins.right = m_SignRoom;
}

} // namespace game
