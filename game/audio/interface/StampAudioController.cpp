/*
 * Hands each operation to AudioManager::Play, which is told the sound by a pointer to a member of
 * GameAudioSettings, so no clip is held here.
 */
#include "game/audio/interface/StampAudioController.h"

#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(StampAudioController) {
    BASE(Component);
    OPERATION(PlayStampFailure);
    OPERATION(PlayStampSuccess);
}

void StampAudioController::PlayStampFailure() {
    AudioManager::Play(&GameAudioSettings::UIMissionStamp);
}

void StampAudioController::PlayStampSuccess() {
    AudioManager::Play(&GameAudioSettings::UIMissionStampSuccess);
}

} // namespace game
