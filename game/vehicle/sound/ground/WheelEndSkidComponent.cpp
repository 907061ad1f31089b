/*
 * Describes the closing one-shot of a skid, without fields of its own.
 */
#include "game/vehicle/sound/ground/WheelEndSkidComponent.h"

namespace game {

DESCRIBE(WheelEndSkidComponent) {
    BASE(SkidVoiceComponent);
}

} // namespace game
