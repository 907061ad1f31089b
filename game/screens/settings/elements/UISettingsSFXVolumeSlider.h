// The volume of the sounds.
#pragma once

#include "game/screens/settings/UISettingsSlider.h"

namespace game {

class UISettingsSFXVolumeSlider : public UISettingsSlider {
    DESCRIBED(UISettingsSFXVolumeSlider)

private:
    float StoredShare() const override;
    void Store(float share) override;
};

} // namespace game
