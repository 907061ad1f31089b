/*
 * Passes collisions on unfiltered, since HandlePlayerImpact itself picks out the truck's; with no
 * Owner set they are dropped.
 */
#include "game/world/enemies/train/TrainImpactForwarder.h"

#include "game/world/enemies/train/AITrainController.h"

namespace game {

DESCRIBE(TrainImpactForwarder) {
    BASE(Component);
    FIELD(Owner);
}

void TrainImpactForwarder::OnCollisionEnter(const Collision& collision) {
    if (Owner)
        Owner->HandlePlayerImpact(collision);
}

} // namespace game
