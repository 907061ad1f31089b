// Whether the truck helps with the steering.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsDrivingAssistDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsDrivingAssistDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
