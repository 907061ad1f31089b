// The button of the title that is there while the player could sign in to the game services.
#pragma once

#include "game/screens/title/UIMainMenuButton.h"

namespace game {

class UIMainMenuButton_SignIn : public UIMainMenuButton {
    DESCRIBED(UIMainMenuButton_SignIn)

    void Init(UIMainMenuPanelView& owner) override;
    void Clear() override;
};

} // namespace game
