/*
 * Ties the slider to the stored volume of the sound effects, read as a share through AudioManager
 * and written through GameSetup.
 */
#include "game/screens/settings/elements/UISettingsSFXVolumeSlider.h"

#include "game/audio/AudioManager.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsSFXVolumeSlider) {
    BASE(UISettingsSlider);
}

float UISettingsSFXVolumeSlider::StoredShare() const {
    return AudioManager::SFXVolumePrefs();
}

void UISettingsSFXVolumeSlider::Store(float share) {
    Core::GameSetup::SetSFXVolume(share);
}

} // namespace game
