// The volume of the music.
#pragma once

#include "game/screens/settings/UISettingsSlider.h"

namespace game {

class UISettingsMusicVolumeSlider : public UISettingsSlider {
    DESCRIBED(UISettingsMusicVolumeSlider)

private:
    float StoredShare() const override;
    void Store(float share) override;
};

} // namespace game
