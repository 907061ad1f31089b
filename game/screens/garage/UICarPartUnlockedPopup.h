// Tells of a newly unlocked part. Not built yet: the pop-up itself doesn't exist.
#pragma once

#include "game/Game.h"

namespace game {

class UICarPartUnlockedPopup : public Component {};

} // namespace game
