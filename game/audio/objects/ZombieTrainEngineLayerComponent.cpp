/*
 * Registers the one field of an engine layer, its clip.
 */
#include "game/audio/objects/ZombieTrainEngineLayerComponent.h"

namespace game {

DESCRIBE(ZombieTrainEngineLayerComponent) {
    BASE(Component);
    FIELD(clip);
}

} // namespace game
