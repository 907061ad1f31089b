// The button of the title that is there once a story has been played to its end.
#pragma once

#include "game/screens/title/UIMainMenuButton.h"

namespace game {

class UIMainMenuButton_ExploreValley : public UIMainMenuButton {
    DESCRIBED(UIMainMenuButton_ExploreValley)

    void RefreshAvailability() override;
};

} // namespace game
