// The quality of the picture, from very low to ultra.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsQualityDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsQualityDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
