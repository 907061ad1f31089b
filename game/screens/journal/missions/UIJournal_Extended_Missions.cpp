/*
 * Switches the page between the truck's current load and the sheet of one mission with its cargo.
 * Each Init hides what the other shows, so either may follow the other. Whether a replay is on
 * offer is kept nowhere but in the active flag of the replay button.
 */
#include "game/screens/journal/missions/UIJournal_Extended_Missions.h"

#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/cargo/UIJournal_CargoDisplay.h"
#include "game/screens/journal/missions/UIJournal_Extended_SelectionButton.h"
#include "game/screens/journal/missions/UIJournal_MissionSheet.h"

namespace game {

DESCRIBE(UIJournal_Extended_Missions) {
    BASE(UIJournalExtendedViewBase);
    FIELD(m_CargoView);
    FIELD(m_CargoDisplay);
    FIELD(m_MissionDetailsView);
    FIELD(m_MissionsCargoDisplay);
    FIELD(m_ReplayButton);
    OPERATION(IsReplayAvailable);
}

void UIJournal_Extended_Missions::Init() {
    SetReplayAvailable(false);
    m_MissionDetailsView->GetObject().SetActive(false);
    m_CargoView->SetActive(true);
    m_CargoDisplay->GenerateCurrentCargo();
}

void UIJournal_Extended_Missions::Init(Ref<MissionConfig> missionConfig, bool isActiveMission) {
    // An active mission is never offered again, and the progression isn't even asked about it.
    SetReplayAvailable(!isActiveMission &&
                       ContentManager::ProgressionLogic()->CanReplayCompletedMission(missionConfig));
    m_CargoView->SetActive(false);
    m_MissionDetailsView->GetObject().SetActive(true);
    m_MissionDetailsView->Show(missionConfig);
    m_MissionsCargoDisplay->GenerateCargo(missionConfig->MissionId, isActiveMission, false);
}

// The button calls its owner without a check, so this must run before it can be pressed or
// focused.
void UIJournal_Extended_Missions::InitReplayButton(Ref<IUIJournal_MissionListHandler> owner) {
    m_ReplayButton->Init(owner);
}

bool UIJournal_Extended_Missions::IsReplayAvailable() const {
    return m_ReplayButton->GetObject().IsActiveSelf();
}

void UIJournal_Extended_Missions::SetReplayAvailable(bool isAvailable) {
    m_ReplayButton->GetObject().SetActive(isAvailable);
}

} // namespace game
