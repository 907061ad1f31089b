#include "game/world/DestructableEnviro.h"

namespace game {

DESCRIBE(DestructableEnviro) {
    BASE(Component);
    STATE(IsUsingRam);
}

STARTUP_HOOK(Registration, [] { DestructableEnviro::IsUsingRam = false; });

} // namespace game
