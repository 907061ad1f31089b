// The sizes that the display has, the largest first. The choice is only stored, so no panel carries it.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsResolutionDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsResolutionDropDown)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;

    std::vector<std::pair<int, int>> m_LoadedResolutions; // one for each option
};

} // namespace game
