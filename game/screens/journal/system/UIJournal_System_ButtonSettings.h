// Opens the settings inside the journal.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonSettings final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonSettings)

    int ButtonId() const override { return 5; }

private:
    void ExecuteMethod() override;
};

} // namespace game
