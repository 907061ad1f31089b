// The ram. It works by being fitted: scenery then breaks at lower speeds.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class RamSkill final : public BaseSkill {
    DESCRIBED(RamSkill)

    RamSkill() : BaseSkill(SkillType::Ram) {}

    static inline PerRun<bool> IsFitted = false; // on the player's truck
};

} // namespace game
