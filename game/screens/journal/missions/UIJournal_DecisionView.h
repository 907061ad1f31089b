// The base of the offer and the summary: a list of missions beside a sheet, which stays until the player has decided.
#pragma once

#include "game/screens/journal/missions/UIJournal_MissionListView.h"

namespace game {

class UIJournal_DecisionView : public UIJournal_MissionListView {
    DESCRIBED(UIJournal_DecisionView)

    bool IsAdditionalView() const final { return true; }
    void Open() final;
    void SelectMissionButton(UIJournal_Commissions_MissionButton& row) final;
    void FocusMissionButton(UIJournal_Commissions_MissionButton& row) final;

protected:
    virtual void RegisterInput() = 0;
    virtual void GenerateContent() = 0;
    virtual void ShowMission(const UIJournal_MissionRow& row) = 0;

    void SelectNext() { Step(1); }
    void SelectPrevious() { Step(-1); }

private:
    void Step(int direction);
    void SetSelectedButtonId(int id);

    int m_SelectedButtonId = -1;
    int m_FocusedButtonId = -1;
};

} // namespace game
