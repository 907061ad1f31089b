/*
 * Describes the load's mass as a field of the component.
 */
#include "game/vehicle/modules/MassAffector.h"

namespace game {

DESCRIBE(MassAffector) {
    BASE(Component);
    FIELD(mass);
}

} // namespace game
