/*
 * Describes the type as a WorldText with no further fields.
 */
#include "game/rendering/helpers/ShadowReceivingText.h"

namespace game {

DESCRIBE(ShadowReceivingText) {
    BASE(WorldText);
}

} // namespace game
