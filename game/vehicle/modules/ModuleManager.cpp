#include "game/vehicle/modules/ModuleManager.h"

namespace game {

DESCRIBE(ModuleManager) {
    BASE(ManagerVehicleComponent);
}

} // namespace game
