// The first entry in the category of missions, which stands for the truck's own load.
#pragma once

#include "game/screens/journal/missions/UIJournal_ListEntry.h"

namespace game {

class UIJournal_MissionsView;

class UIJournal_Missions_CargoButton final : public UIJournal_ListEntry {
    DESCRIBED(UIJournal_Missions_CargoButton)

    void Init(Ref<UIJournal_MissionsView> owner);
    void SetSelected(bool isSelected) override;

    // For its pointer events.
    void Select();
    void Focus();

private:
    Ref<UIJournal_MissionsView> m_Owner;
};

} // namespace game
