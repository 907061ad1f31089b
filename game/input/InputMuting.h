// Switches some of the truck's actions off for as long as it is enabled.
#pragma once

#include "game/Game.h"

namespace game {

class InputMuting : public Component {
    DESCRIBED(InputMuting)

    void OnFirstFrame() override { SetActionsEnabled(false); } // the actions may not have existed when it was enabled
    void OnEnable() override { SetActionsEnabled(false); }
    void OnDisable() override { SetActionsEnabled(true); }
    void OnDestroy() override { SetActionsEnabled(true); }

    std::vector<std::string> ActionsToMute; // names or ids

private:
    void SetActionsEnabled(bool enabled) const;
};

} // namespace game
