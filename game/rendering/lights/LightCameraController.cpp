/*
 * Describes the marker to the engine; it has no fields.
 */
#include "game/rendering/lights/LightCameraController.h"

namespace game {

DESCRIBE(LightCameraController) {
    BASE(Component);
}

} // namespace game
