/*
 * Finds this component on the player's active truck, so that others, such as a UVDecal, can reach
 * its MainDecalPainter.
 */
#include "game/truck/dirt/SpecificCarReferences.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/dirt/UVDecalPainter.h"

namespace game {

DESCRIBE(SpecificCarReferences) {
    BASE(Component);
    FIELD(MainDecalPainter);
}

Ref<SpecificCarReferences> SpecificCarReferences::ActiveInstance() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck ? truck->Get<SpecificCarReferences>() : nullptr;
}

} // namespace game
