// Tells of a newly unlocked part. The pop-up itself doesn't exist yet.
#pragma once

#include "game/Game.h"

namespace game {

class UICarPartUnlockedPopup : public Component {};

} // namespace game
