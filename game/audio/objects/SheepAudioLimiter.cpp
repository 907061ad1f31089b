/*
 * Describes two references and adds no behaviour of its own.
 */
#include "game/audio/objects/SheepAudioLimiter.h"

namespace game {

DESCRIBE(SheepAudioLimiter) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(sheepController);
}

} // namespace game
