/*
 * Describes the abstract ground detection, which has no fields of its own.
 */
#include "game/vehicle/wheel/GroundDetectionBase.h"

namespace game {

DESCRIBE(GroundDetectionBase) {
    BASE(Component);
}

} // namespace game
