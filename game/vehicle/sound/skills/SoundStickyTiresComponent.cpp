/*
 * Offers start and stop as operations; the sound comes from HumSoundComponent.
 */
#include "game/vehicle/sound/skills/SoundStickyTiresComponent.h"

namespace game {

DESCRIBE(SoundStickyTiresComponent) {
    BASE(HumSoundComponent);
    OPERATION(PlayStickyTires);
    OPERATION(StopStickyTires);
}

} // namespace game
