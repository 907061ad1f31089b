/*
 * Gives the source a varied pitch and one random clip as soon as the object is created; without a
 * source or clips it stays silent.
 */
#include "game/audio/objects/ExplosionAudioController.h"

#include "game/audio/Listening.h"

namespace game {

DESCRIBE(ExplosionAudioController) {
    BASE(Component);
    FIELD(clips);
    FIELD(audioSource);
}

void ExplosionAudioController::OnCreate() {
    if (!audioSource)
        audioSource = Get<SoundSource>();
    if (!audioSource || clips.empty())
        return;
    JitterPitch(*audioSource);
    PlayClip(*audioSource, PickRandom(clips));
}

} // namespace game
