#include "game/vehicle/sound/NPCInteractionComponent.h"

namespace game {

DESCRIBE(NPCInteractionComponent) {
    BASE(VehicleComponent);
}

} // namespace game
