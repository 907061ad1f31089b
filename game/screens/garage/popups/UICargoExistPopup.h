// A notice with one button. No screen opens it.
#pragma once

#include "game/screens/garage/popups/UIBasePopup.h"

namespace game {

class UICargoExistPopup final : public UIBasePopup {
    DESCRIBED(UICargoExistPopup)

    void Show() override;

private:
    void Apply() override { Hide(false); }
};

} // namespace game
