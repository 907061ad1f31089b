// The language. Each is named in itself.
#pragma once

#include "game/foundation/settings/Language.h"
#include "game/screens/settings/UISettingsDropDownList.h"

namespace game {

class UISettingsLanguageDropDown : public UISettingsDropDownList {
    DESCRIBED(UISettingsLanguageDropDown)

private:
    std::vector<std::string> Options() override;
    std::optional<int> OptionInForce() const override;
    void PreviewTargetOption(int targetOption) override;

    std::vector<Language> m_Languages; // one for each option
};

} // namespace game
