// Goes back to the last save: the way out for a truck that is wedged.
#pragma once

#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

namespace game {

class UIJournal_System_ButtonReloadCheckpoint final : public UIJournal_System_ViewButton {
    DESCRIBED(UIJournal_System_ButtonReloadCheckpoint)

    int ButtonId() const override { return 1; }

private:
    void ExecuteMethod() override;
};

} // namespace game
