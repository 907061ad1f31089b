/*
 * Adds no behaviour: the type itself is the mark.
 */
#include "game/ui/layers/BlurSource.h"

namespace game {

DESCRIBE(BlurSource) {
    BASE(CameraBlur);
}

} // namespace game
