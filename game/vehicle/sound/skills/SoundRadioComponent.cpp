/*
 * Offers start and stop as operations; HumSoundComponent does the work.
 */
#include "game/vehicle/sound/skills/SoundRadioComponent.h"

namespace game {

DESCRIBE(SoundRadioComponent) {
    BASE(HumSoundComponent);
    OPERATION(PlayRadio);
    OPERATION(StopRadio);
}

} // namespace game
