// The offer of a mission, which the player takes or puts off.
#pragma once

#include "game/screens/journal/missions/UIJournal_DecisionView.h"

namespace engine {
class Image;
}

namespace game {

class MissionConfig;

class UIJournal_CommissionView final : public UIJournal_DecisionView {
    DESCRIBED(UIJournal_CommissionView)

    UIJournalViewType ViewType() const override { return UIJournalViewType::Commission; }
    void Close() override;

    // Before opening: the list then shows this mission alone.
    void SetPOIMission(Ref<MissionConfig> missionConfig) { m_POIMissionConfig = missionConfig; }
    void Init(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete, bool isNewMission);
    void ExecuteFunctionalButton(UIJournal_Extended_SelectionButton& button) override;
    void Report(bool isTaken) const; // to whoever made the offer

private:
    void RegisterInput() override;
    void GenerateContent() override;
    void ShowMission(const UIJournal_MissionRow& row) override;

    void ConfirmAction();
    void CancelAction();
    bool TryShowMissingSkillPopup(Ref<MissionConfig> missionConfig);
    void Decide(bool isTaken);

    Ref<UIJournal_Extended_SelectionButton> m_ConfirmButton, m_DenyButton;
    Ref<Image> m_GiverPortrait;
    Ref<Object> m_SecondJobBubble; // there while another mission runs

    Delegate<void(bool)> m_OnCommissionEnded;
    Ref<MissionConfig> m_NewMissionConfig; // the one on offer
    Ref<MissionConfig> m_POIMissionConfig;
    bool m_IsNewMissionSelected = false;
};

} // namespace game
