// Standard or story mode. It belongs to the active save slot, not to the record of the settings.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsStoryModeDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsStoryModeDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
