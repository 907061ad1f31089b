// A button under a mission's sheet: take, later, accept, again.
#pragma once

#include "game/Game.h"
#include "game/screens/journal/missions/IUIJournal_MissionListHandler.h"

namespace game {

class UIJournal_Extended_SelectionButton final : public Component {
    DESCRIBED(UIJournal_Extended_SelectionButton)

    void Init(Ref<IUIJournal_MissionListHandler> owner);
    void SetSelected(bool isSelected);

    // For its pointer events.
    void ExecuteAction(bool isConfirm);
    void FocusAction() { m_Owner->FocusFunctionalButton(*this); }

private:
    Ref<IUIJournal_MissionListHandler> m_Owner;
};

} // namespace game
