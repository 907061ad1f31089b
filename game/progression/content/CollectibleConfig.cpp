/*
 * Lists the described fields of a collectible; ConditionalConfig adds none, so Asset is the base.
 */
#include "game/progression/content/CollectibleConfig.h"

#include "engine/canvas/Sprite.h"

namespace game {

DESCRIBE(CollectibleConfig) {
    BASE(Asset);
    FIELD(CollectibleId);
    FIELD(Title);
    FIELD(Description);
    FIELD(JournalImage);
}

} // namespace game
