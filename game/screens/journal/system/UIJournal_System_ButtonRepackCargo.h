// Closes the journal and opens the packing view. That costs the medal for not repacking.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonRepackCargo final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonRepackCargo)

    int ButtonId() const override { return 0; }

private:
    void ExecuteMethod() override;
    bool ValidateIsAvailable() const override;
};

} // namespace game
