// The right page of the category of missions: the truck's load, or the sheet of a mission.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace game {

class IUIJournal_MissionListHandler;
class MissionConfig;
class UIJournal_CargoDisplay;
class UIJournal_Extended_SelectionButton;
class UIJournal_MissionSheet;

class UIJournal_Extended_Missions final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_Missions)

    void Init(); // the load
    void Init(Ref<MissionConfig> missionConfig, bool isActiveMission);
    void InitReplayButton(Ref<IUIJournal_MissionListHandler> owner);
    bool IsReplayAvailable() const;

private:
    void SetReplayAvailable(bool isAvailable);

    Ref<Object> m_CargoView;
    Ref<UIJournal_CargoDisplay> m_CargoDisplay;
    Ref<UIJournal_MissionSheet> m_MissionDetailsView;
    Ref<UIJournal_CargoDisplay> m_MissionsCargoDisplay;
    Ref<UIJournal_Extended_SelectionButton> m_ReplayButton;
};

} // namespace game
