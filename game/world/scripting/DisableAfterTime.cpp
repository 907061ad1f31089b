/*
 * Waits WaitTime seconds, then deactivates the whole object, not just this component.
 */
#include "game/world/scripting/DisableAfterTime.h"

namespace game {

DESCRIBE(DisableAfterTime) {
    BASE(Component);
    FIELD(WaitTime);
}

Routine DisableAfterTime::DisableLater() {
    co_await Seconds{WaitTime};
    GetObject().SetActive(false);
}

} // namespace game
