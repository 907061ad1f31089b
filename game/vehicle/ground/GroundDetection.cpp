#include "game/vehicle/ground/GroundDetection.h"

namespace game {

DESCRIBE(GroundDetection) {
    BASE(VehicleComponent);
}

} // namespace game
