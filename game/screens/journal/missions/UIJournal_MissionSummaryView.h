// The summary of a finished mission, above the others that are known. The player drives on, or drives it again.
#pragma once

#include "game/screens/journal/missions/UIJournal_DecisionView.h"

namespace game {

// Declares a decision page that is handed a mission and two callbacks through Init and has fields
// to hold them beside its two buttons. Button presses come in through ExecuteFunctionalButton, and
// the row to show through ShowMission.
class MissionConfig;

class UIJournal_MissionSummaryView final : public UIJournal_DecisionView {
    DESCRIBED(UIJournal_MissionSummaryView)

    UIJournalViewType ViewType() const override { return UIJournalViewType::MissionSummary; }

    // Stores the mission and nothing more: content that is already on the page is not rebuilt by
    // this call.
    void SetCompletedMission(Ref<MissionConfig> missionConfig) { m_CompletedMissionConfig = missionConfig; }
    void Init(Ref<MissionConfig> missionConfig, Delegate<void()> onResultAccepted, Delegate<void()> onMissionReplayed,
              bool isCompletedMission);
    void ExecuteFunctionalButton(UIJournal_Extended_SelectionButton& button) override;

private:
    void RegisterInput() override;
    void GenerateContent() override;
    void ShowMission(const UIJournal_MissionRow& row) override;

    void ConfirmAction();
    void OnRestartMission();
    void OnCloseView();

    Ref<UIJournal_Extended_SelectionButton> m_ConfirmButton, m_RestartButton;

    // One callback for each outcome, so the opener decides what follows.
    Delegate<void()> m_OnResultAccepted, m_OnMissionReplayed;
    Ref<MissionConfig> m_CompletedMissionConfig;
    bool m_IsCompletedMissionSelected = false;
};

} // namespace game
