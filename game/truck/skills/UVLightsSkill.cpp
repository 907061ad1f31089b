/*
 * Describes the lamps' skill with nothing beyond what its base declares.
 */
#include "game/truck/skills/UVLightsSkill.h"

namespace game {

DESCRIBE(UVLightsSkill) {
    BASE(BaseSkill);
}

} // namespace game
