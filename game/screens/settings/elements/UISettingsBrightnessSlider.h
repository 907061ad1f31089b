// The brightness of the picture.
#pragma once

#include "game/screens/settings/UISettingsSlider.h"

namespace game {

// StoredShare and Store are all the base needs; Initialize is extended only to listen for changes
// from outside.
class UISettingsBrightnessSlider : public UISettingsSlider {
    DESCRIBED(UISettingsBrightnessSlider)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;

private:
    float StoredShare() const override;
    void Store(float share) override;
};

} // namespace game
