// Which controls fingers drive with. It hides itself where there is no touch.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsControlProfileDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsControlProfileDropDown)

    void Refresh() override;

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
