/*
 * Fills the page of an offer with the mission's sheet and cargo, and words the confirm button by
 * whether taking the mission hands over cargo at once.
 */
#include "game/screens/journal/missions/UIJournal_Extended_Commission.h"

#include "game/localisation/TranslatedText.h"
#include "game/progression/content/MissionConfig.h"
#include "game/screens/journal/cargo/UIJournal_CargoDisplay.h"
#include "game/screens/journal/missions/UIJournal_MissionSheet.h"

namespace game {

DESCRIBE(UIJournal_Extended_Commission) {
    BASE(UIJournalExtendedViewBase);
    FIELD(m_Sheet);
    FIELD(m_CargoDisplay);
    FIELD(m_ButtonsContent);
    FIELD(m_ConfirmButtonText);
}

// Only the first step counts. The test for an empty list has to stand before front(), which needs
// at least one step.
bool UIJournal_Extended_Commission::GivesCargoOnAccept(const MissionConfig& mission) {
    return !mission.ForceAllPackagesDelayed && !mission.Steps.empty() && mission.Steps.front().GiveCargo &&
           !mission.Steps.front().CargoToGive.empty();
}

void UIJournal_Extended_Commission::Init(Ref<MissionConfig> missionConfig, bool showButtons, bool isActiveMission) {
    m_Sheet->Show(missionConfig);
    m_CargoDisplay->GenerateCargo(missionConfig->MissionId, isActiveMission, true);
    // Hides the buttons as a group; the confirm text is set either way.
    m_ButtonsContent->SetActive(showButtons);
    m_ConfirmButtonText->UpdateKeys(GivesCargoOnAccept(*missionConfig) ? "UI_JOURNAL_PACKUPNOW"
                                                                       : "UIACTION_TAKEMISSION");
}

} // namespace game
