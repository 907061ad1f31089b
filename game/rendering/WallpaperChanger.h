// Swaps the looks of a place. Not built yet: nothing has a second look.
#pragma once

#include "game/Game.h"

namespace game {

class WallpaperChanger : public Component {};

} // namespace game
