#include "game/vehicle/effects/EffectManager.h"

namespace game {

DESCRIBE(EffectManager) {
    BASE(ManagerVehicleComponent);
}

} // namespace game
