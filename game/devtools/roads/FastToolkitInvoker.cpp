/*
 * Describes the three fields to the engine; the component has no logic of its own.
 */
#include "game/devtools/roads/FastToolkitInvoker.h"

namespace game {

DESCRIBE(FastToolkitInvoker) {
    BASE(Component);
    FIELD(GroupName);
    FIELD(OnlyInvokeWhenReached);
    FIELD(OnClosestFromGroup);
}

} // namespace game
