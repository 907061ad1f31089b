// Full screen or a window. The choice is only stored, so no panel carries it.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsFullScreenModeDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsFullScreenModeDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
