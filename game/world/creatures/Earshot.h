// What a creature hears of the player's horn.
#pragma once

#include "game/Game.h"

namespace game {

enum class HeardHorn { None, Small, Big };

// The factor scales the horn's range; exactly at the range it is still heard.
HeardHorn HornHeardAt(const Object& listener, float rangeFactor = 1);

} // namespace game
