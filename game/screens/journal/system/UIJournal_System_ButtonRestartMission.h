// Begins the running mission or timed run again. For a mission that binds, the cancel button does that.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonRestartMission final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonRestartMission)

    int ButtonId() const override { return 3; }

private:
    void ExecuteMethod() override;
    bool ValidateIsAvailable() const override { return IsMissionOrRunActive() && !IsActiveMissionBinding(); }
    bool ValidateForceHide() const override { return !ValidateIsAvailable(); }
};

} // namespace game
