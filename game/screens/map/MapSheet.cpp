/*
 * Registers the sprite, position and size of a detailed map sheet as its described fields.
 */
#include "game/screens/map/MapSheet.h"

#include "engine/canvas/Sprite.h"

namespace game {

DESCRIBE(MapSheet) {
    BASE(Asset);
    FIELD(Sprite);
    FIELD(Position);
    FIELD(Size);
}

} // namespace game
