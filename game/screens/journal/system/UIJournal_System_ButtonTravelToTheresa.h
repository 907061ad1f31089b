// Gives up what is under way and goes back to Tilda's barn, once the player has met her.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonTravelToTheresa final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonTravelToTheresa)

    int ButtonId() const override { return 2; }

private:
    void ExecuteMethod() override;
    bool ValidateIsAvailable() const override { return HasMetTheresa() && !IsActiveMissionBinding(); }
    bool ValidateForceHide() const override { return !HasMetTheresa(); }
    static bool HasMetTheresa();
};

} // namespace game
