/*
 * Describes the ram, which adds no fields to those of BaseSkill.
 */
#include "game/truck/skills/RamSkill.h"

namespace game {

DESCRIBE(RamSkill) {
    BASE(BaseSkill);
}

} // namespace game
