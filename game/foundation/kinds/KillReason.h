// What ended a run.
#pragma once

#include "game/Game.h"

namespace game {

enum class KillReason { Unknown, CriticalCargoLost, TooDeep, Fall, Zombietruck, DeadlyFog };
DESCRIBE_ENUM(KillReason, Unknown, CriticalCargoLost, TooDeep, Fall, Zombietruck, DeadlyFog)

} // namespace game
