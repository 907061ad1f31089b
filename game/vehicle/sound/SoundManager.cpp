#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(SoundManager) {
    BASE(ManagerVehicleComponent);
}

} // namespace game
