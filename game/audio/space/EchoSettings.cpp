/*
 * Registers an echo's filters, delay, decay and wet level as fields.
 */
#include "game/audio/space/EchoSettings.h"

namespace game {

DESCRIBE(EchoSettings) {
    BASE(Asset);
    FIELD(lowPass);
    FIELD(highPass);
    FIELD(delay);
    FIELD(decay);
    FIELD(wetmix);
}

} // namespace game
