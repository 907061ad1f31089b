/*
 * Passes pointer events on the cargo entry to the owning view, which keeps track of the selected
 * and the focused entry. Init must come before any selection, since SetSelected(true) scrolls
 * through the owner.
 */
#include "game/screens/journal/missions/UIJournal_Missions_CargoButton.h"

#include "game/audio/AudioManager.h"
#include "game/screens/journal/missions/UIJournal_MissionsView.h"

namespace game {

DESCRIBE(UIJournal_Missions_CargoButton) {
    BASE(UIJournal_ListEntry);
    OPERATION(Select);
    OPERATION(Focus);
}

void UIJournal_Missions_CargoButton::Init(Ref<UIJournal_MissionsView> owner) {
    m_Owner = owner;
    SetFocus(false);
    SetSelected(false);
}

void UIJournal_Missions_CargoButton::SetSelected(bool isSelected) {
    UIJournal_ListEntry::SetSelected(isSelected);
    if (isSelected)
        m_Owner->ScrollToTop();
}

void UIJournal_Missions_CargoButton::Select() {
    m_Owner->SelectButton(this);
    // The sound belongs to the pointer event; SelectButton itself plays none.
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UIJournal_Missions_CargoButton::Focus() {
    m_Owner->FocusButton(this);
}

} // namespace game
