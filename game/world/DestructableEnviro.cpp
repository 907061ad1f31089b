/*
 * Describes the component, and clears the shared ram flag at startup.
 */
#include "game/world/DestructableEnviro.h"

namespace game {

DESCRIBE(DestructableEnviro) {
    BASE(Component);
    FIELD(HealthyRoot);
    STATE(IsUsingRam);
}

STARTUP_HOOK(Registration, [] { DestructableEnviro::IsUsingRam = false; });

} // namespace game
