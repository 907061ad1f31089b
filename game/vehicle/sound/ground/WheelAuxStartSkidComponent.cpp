/*
 * Describes the one-shot beside the start clip, without fields of its own.
 */
#include "game/vehicle/sound/ground/WheelAuxStartSkidComponent.h"

namespace game {

DESCRIBE(WheelAuxStartSkidComponent) {
    BASE(SkidVoiceComponent);
}

} // namespace game
