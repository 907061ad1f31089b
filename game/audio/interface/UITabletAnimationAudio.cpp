/*
 * Plays the pop-up opening sound from the shared audio settings when PlayAudio is called.
 */
#include "game/audio/interface/UITabletAnimationAudio.h"

#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(UITabletAnimationAudio) {
    BASE(Component);
    OPERATION(PlayAudio);
}

void UITabletAnimationAudio::PlayAudio() {
    AudioManager::Play(&GameAudioSettings::UIOpenPopup);
}

} // namespace game
