/*
 * Registers the list of reaction names as an asset's field.
 */
#include "game/audio/voice/PhonemeReactionsList.h"

namespace game {

DESCRIBE(PhonemeReactionsList) {
    BASE(Asset);
    FIELD(Reactions);
}

} // namespace game
