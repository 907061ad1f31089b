/*
 * Describes the fields that a named condition adds to an asset.
 */
#include "game/progression/content/VariableConfig.h"

namespace game {

DESCRIBE(VariableConfig) {
    BASE(Asset);
    FIELD(Description);
    FIELD(ConditionalPair);
}

} // namespace game
