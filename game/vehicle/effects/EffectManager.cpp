/*
 * Lists the five effects, which the manager holds by value, so these pointers are valid only as
 * long as it lives.
 */
#include "game/vehicle/effects/EffectManager.h"

namespace game {

DESCRIBE(EffectManager) {
    BASE(ManagerVehicleComponent);
    FIELD(exhaustFlash);
    FIELD(exhaustSmoke);
    FIELD(lightsManager);
    FIELD(skidmarkManager);
    FIELD(surfaceParticleManager);
}

void EffectManager::FillComponentList() {
    _components = {&exhaustFlash, &exhaustSmoke, &lightsManager, &skidmarkManager, &surfaceParticleManager};
}

} // namespace game
