/*
 * Plays a random flicker clip at 80 to 100 per cent volume on request, and skips it while the
 * source is missing or disabled.
 */
#include "game/audio/objects/FlickerLightAudioController.h"

#include "engine/core/Random.h"

namespace game {

DESCRIBE(FlickerLightAudioController) {
    BASE(Component);
    FIELD(flickerClips);
    FIELD(audioSource);
    OPERATION(PlayFlicker);
}

void FlickerLightAudioController::PlayFlicker() {
    if (audioSource && audioSource->IsEnabled())
        audioSource->PlayOnce(PickRandom(flickerClips), Random::Range(0.8f, 1.0f));
}

} // namespace game
