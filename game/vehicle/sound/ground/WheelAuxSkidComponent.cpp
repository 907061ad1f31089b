/*
 * Describes the looping companion as a SkidVoiceComponent without fields of its own.
 */
#include "game/vehicle/sound/ground/WheelAuxSkidComponent.h"

namespace game {

DESCRIBE(WheelAuxSkidComponent) {
    BASE(SkidVoiceComponent);
}

} // namespace game
