/*
 * Describes the opening one-shot of a skid, without fields of its own.
 */
#include "game/vehicle/sound/ground/WheelStartSkidComponent.h"

namespace game {

DESCRIBE(WheelStartSkidComponent) {
    BASE(SkidVoiceComponent);
}

} // namespace game
