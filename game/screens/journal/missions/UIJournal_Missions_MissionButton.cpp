/*
 * Passes pointer events on a mission row to the view that owns it: Select changes the selection
 * with a sound, Focus moves only the focus.
 */
#include "game/screens/journal/missions/UIJournal_Missions_MissionButton.h"

#include "game/audio/AudioManager.h"
#include "game/screens/journal/missions/UIJournal_MissionsView.h"

namespace game {

DESCRIBE(UIJournal_Missions_MissionButton) {
    BASE(UIJournal_MissionRow);
    OPERATION(Select);
    OPERATION(Focus);
}

void UIJournal_Missions_MissionButton::Select() {
    m_Owner.As<UIJournal_MissionsView>()->SelectButton(this);
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UIJournal_Missions_MissionButton::Focus() {
    m_Owner.As<UIJournal_MissionsView>()->FocusButton(this);
}

} // namespace game
