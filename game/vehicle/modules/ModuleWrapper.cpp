/*
 * Disables the held module, if there is one, through its own VC_Disable.
 */
#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

void ModuleWrapper::SwitchOffModule() const {
    if (VehicleComponent* held = GetModule())
        held->VC_Disable(false);
}

} // namespace game
