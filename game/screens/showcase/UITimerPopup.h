// The countdown of a showcase. Not built yet: the pop-up itself doesn't exist.
#pragma once

#include "game/Game.h"

namespace game {

class UITimerPopup : public Component {};

} // namespace game
