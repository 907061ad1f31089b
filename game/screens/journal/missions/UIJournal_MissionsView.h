// The journal's category of missions: the truck's own load, then all missions that are known. A finished one can be
// driven again from here.
#pragma once

#include "game/screens/journal/missions/UIJournal_MissionListView.h"

namespace game {

class MissionConfig;
class UIJournal_Extended_Missions;
class UIJournal_ListEntry;
class UIJournal_Missions_CargoButton;

class UIJournal_MissionsView final : public UIJournal_MissionListView {
    DESCRIBED(UIJournal_MissionsView)

    UIJournalViewType ViewType() const override { return UIJournalViewType::Missions; }
    bool IsAdditionalView() const override { return false; }
    void Open() override;

    void SelectButton(Ref<UIJournal_ListEntry> entry);
    void FocusButton(Ref<UIJournal_ListEntry> entry);
    void ExecuteFunctionalButton(UIJournal_Extended_SelectionButton&) override { OnReplayMission(); }

private:
    void OnNorthSelected() { Step(-1); }
    void OnSouthSelected() { Step(1); }
    void Step(int direction);
    void OnReplayMission();
    static void StartReplay(Ref<MissionConfig> mission);

    // 0 is the load, and the rows follow from 1.
    Ref<UIJournal_ListEntry> GetSelectedButton(int id) const;
    int GetSelectedButtonId() const;
    UIJournal_Extended_Missions& Page() const;

    Ref<Object> m_NoMissionsFound;
    Ref<UIJournal_Missions_CargoButton> m_CargoButton;

    Ref<UIJournal_ListEntry> m_FocusedButton, m_SelectedButton;
};

} // namespace game
