/*
 * Plays one clip for work and one for refusal through a shared helper, at four times the normal
 * volume scale, if there is a source.
 */
#include "game/audio/objects/ScrapMachineAudioController.h"

namespace game {

DESCRIBE(ScrapMachineAudioController) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(processingClip);
    FIELD(failCheckClip);
    OPERATION(PlayProcessingSound);
    OPERATION(PlayFailCheckSound);
}

void ScrapMachineAudioController::Play(Ref<SoundClip> clip) {
    constexpr float k_VolumeScale = 4;
    if (audioSource)
        audioSource->PlayOnce(clip, k_VolumeScale);
}

} // namespace game
