// Goes back to the title.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonQuitToMenu final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonQuitToMenu)

    int ButtonId() const override { return 6; }

private:
    void ExecuteMethod() override;
};

} // namespace game
