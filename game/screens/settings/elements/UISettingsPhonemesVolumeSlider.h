// The volume of the voices, of which each step gives a sample.
#pragma once

#include "game/screens/settings/UISettingsSlider.h"

namespace game {

class UISettingsPhonemesVolumeSlider : public UISettingsSlider {
    DESCRIBED(UISettingsPhonemesVolumeSlider)

private:
    float StoredShare() const override;
    void Store(float share) override;
    void PlayMoveSound() override;
};

} // namespace game
