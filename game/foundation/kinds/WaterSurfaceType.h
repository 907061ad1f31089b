// The kinds of liquid.
#pragma once

#include "engine/core/Describe.h"

namespace game {

enum class WaterSurfaceType { Water, Mud };
DESCRIBE_ENUM(WaterSurfaceType, Water, Mud)

} // namespace game
