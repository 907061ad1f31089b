// What the owners of prompts ask before they tell theirs.
#pragma once

#include "game/Game.h"

namespace game {

struct PromptConditions {
    // Within the road camera's picture or just beside it; the depth is not looked at.
    static bool IsOnScreen(const Vec3& point);
    static bool IsTruckSlowEnough();
};

} // namespace game
