/*
 * Ties the slider to the stored dialogue volume, read through AudioManager and written through
 * GameSetup, and adds a sample to the sound of a move.
 */
#include "game/screens/settings/elements/UISettingsPhonemesVolumeSlider.h"

#include "game/audio/AudioManager.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsPhonemesVolumeSlider) {
    BASE(UISettingsSlider);
}

float UISettingsPhonemesVolumeSlider::StoredShare() const {
    return AudioManager::DialogueVolumePrefs();
}

void UISettingsPhonemesVolumeSlider::Store(float share) {
    Core::GameSetup::SetDialogueVolume(share);
}

void UISettingsPhonemesVolumeSlider::PlayMoveSound() {
    // Without an AudioManager or its settings only the sample is left out.
    if (const Ref<AudioManager> hub = AudioManager::Instance(); hub && hub->Settings)
        hub->PlaySound(hub->Settings->AuxUIMoveDialogueSlider, 1, true);
    UISettingsSlider::PlayMoveSound();
}

} // namespace game
