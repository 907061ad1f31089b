/*
 * Switches off each listed wheel object that still exists; empty entries are skipped, and nothing
 * here switches them on again.
 */
#include "game/world/enemies/truck/Zombietruck_WheelControler_Despawner.h"

namespace game {

DESCRIBE(Zombietruck_WheelControler_Despawner) {
    BASE(Component);
    FIELD(WheelControllers);
    OPERATION(DisableWheelControllers);
}

void Zombietruck_WheelControler_Despawner::DisableWheelControllers() const {
    for (const Ref<Object>& wheel : WheelControllers)
        if (wheel)
            wheel->SetActive(false);
}

} // namespace game
