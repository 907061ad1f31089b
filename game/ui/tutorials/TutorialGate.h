// What the player has to do before a bubble goes.
#pragma once

#include "game/Game.h"

namespace game {

enum class TutorialGate { None, WaitForJournal, WaitForMap };
DESCRIBE_ENUM(TutorialGate, None, WaitForJournal, WaitForMap)

} // namespace game
