#include "game/progression/content/ContentCollection.h"

namespace game {

DESCRIBE(ContentCollection) {
    BASE(Asset);
    FIELD(MenuScene);
    FIELD(Scenes);
}

} // namespace game
