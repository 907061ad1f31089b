#include "game/world/DestructableEnviro.h"

namespace game {

DESCRIBE(DestructableEnviro) {
    BASE(Component);
    STATE(IsUsingRam);
}

} // namespace game
