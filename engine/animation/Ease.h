// How a tween spreads its change over its time. "Out" is fast at first.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

enum class Ease { Linear, InQuad, OutQuad, InOutSine, OutCubic, OutBack };
DESCRIBE_ENUM(Ease, Linear, InQuad, OutQuad, InOutSine, OutCubic, OutBack)

// The share of the change at a share of the time, 0 to 1. OutBack overshoots by a tenth.
float Eased(Ease ease, float t);

} // namespace engine
