// What the rows and buttons of a list of missions tell the view that they belong to.
#pragma once

namespace game {

class UIJournal_Commissions_MissionButton;
class UIJournal_Extended_SelectionButton;

class IUIJournal_MissionListHandler {
public:
    virtual ~IUIJournal_MissionListHandler() = default;

    virtual void FocusFunctionalButton(UIJournal_Extended_SelectionButton& button) {}
    virtual void ExecuteFunctionalButton(UIJournal_Extended_SelectionButton& button) = 0;
    virtual void SelectMissionButton(UIJournal_Commissions_MissionButton& row) {}
    virtual void FocusMissionButton(UIJournal_Commissions_MissionButton& row) {}
};

} // namespace game
