// The violet lamps. They only change the truck's look.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class UVLightsSkill final : public BaseSkill {
    DESCRIBED(UVLightsSkill)

    UVLightsSkill() : BaseSkill(SkillType::UVLights) {}
};

} // namespace game
