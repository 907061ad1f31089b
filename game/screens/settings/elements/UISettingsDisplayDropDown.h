// Which display shows the game; its options are authored. The choice is only stored, so no panel carries it.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsDisplayDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsDisplayDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
};

} // namespace game
