#include "game/ui/layers/BlurSource.h"

namespace game {

DESCRIBE(BlurSource) {
    BASE(Component);
}

} // namespace game
