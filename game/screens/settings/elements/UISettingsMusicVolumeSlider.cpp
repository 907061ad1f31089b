/*
 * Reads the music volume from the audio manager but writes it through GameSetup; the base does the
 * stepping and showing.
 */
#include "game/screens/settings/elements/UISettingsMusicVolumeSlider.h"

#include "game/audio/AudioManager.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsMusicVolumeSlider) {
    BASE(UISettingsSlider);
}

float UISettingsMusicVolumeSlider::StoredShare() const {
    return AudioManager::MusicVolumePrefs();
}

void UISettingsMusicVolumeSlider::Store(float share) {
    Core::GameSetup::SetMusicVolume(share);
}

} // namespace game
