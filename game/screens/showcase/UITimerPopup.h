// The countdown of a showcase. The pop-up itself doesn't exist yet.
#pragma once

#include "game/Game.h"

namespace game {

class UITimerPopup : public Component {};

} // namespace game
