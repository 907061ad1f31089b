/*
 * Describes BlurSource as a CameraBlur without fields of its own.
 */
#include "game/truck/camera/BlurSource.h"

namespace game {

DESCRIBE(BlurSource) {
    BASE(CameraBlur);
}

} // namespace game
