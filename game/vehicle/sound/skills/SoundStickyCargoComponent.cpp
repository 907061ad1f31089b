/*
 * Offers start and stop as operations; the sound comes from HumSoundComponent.
 */
#include "game/vehicle/sound/skills/SoundStickyCargoComponent.h"

namespace game {

DESCRIBE(SoundStickyCargoComponent) {
    BASE(HumSoundComponent);
    OPERATION(PlayStickyCargo);
    OPERATION(StopStickyCargo);
}

} // namespace game
