// The most frames in a second. Its authored options are a number and three more letters; "unlimited" follows them.
#pragma once

#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsFPSDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsFPSDropDown)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;
    int UnlimitedOptionIndex() const { return m_defaultOptionsCount; }

    int m_defaultOptionsCount = -1;
};

} // namespace game
