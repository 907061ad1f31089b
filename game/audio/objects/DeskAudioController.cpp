/*
 * Plays the sounds of planks under strain through a source found among the object's children. The
 * pitch is varied before each sound. PlaysStart and PlayBroken pick a clip at random, while
 * PlaysStress takes the first of its list; PlayStress wraps the latter and stops the source once
 * the animator is done.
 */
#include "game/audio/objects/DeskAudioController.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "game/audio/Listening.h"

namespace game {

DESCRIBE(DeskAudioController) {
    BASE(Component);
    FIELD(animator);
    FIELD(StressStartSqueak);
    FIELD(StressStart);
    FIELD(Stress);
    FIELD(Broken);
    OPERATION(PlaysStart);
    OPERATION(PlaysStress);
    OPERATION(PlayBroken);
}

void DeskAudioController::PlaysStart() {
    if (!audioSource || StressStartSqueak.Clips.empty() || StressStart.Clips.empty())
        return;
    JitterPitch(*audioSource);
    audioSource->PlayOnce(PickRandom(StressStart.Clips), Random::Range(0.9f, 1.0f));
}

void DeskAudioController::PlaysStress() {
    if (!audioSource || Stress.Clips.empty())
        return;
    JitterPitch(*audioSource);
    PlayClip(*audioSource, Stress.Clips.front());
}

void DeskAudioController::PlayBroken() {
    if (!audioSource || Stress.Clips.empty() || Broken.Clips.empty())
        return;
    // Silences the creaking first, so that it does not run on under the break.
    audioSource->Stop();
    JitterPitch(*audioSource);
    audioSource->PlayOnce(PickRandom(Broken.Clips));
}

Routine DeskAudioController::PlayStress() {
    PlaysStress();
    // The comparison is exact, so a Blend of 0.99 still waits. If Blend is at 0 or 1 from the
    // beginning, or there is no animator, the sound is stopped without any wait.
    while (animator && animator->Parameter("Blend") != 0 && animator->Parameter("Blend") != 1)
        co_await NextFrame{};
    if (audioSource)
        audioSource->Stop();
}

} // namespace game
