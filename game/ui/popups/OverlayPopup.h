// A window that listens from the scene's start, though it shows only when it is needed: the interface root wakes it.
#pragma once

#include "game/Game.h"

namespace game {

class OverlayPopup : public Component {
    DESCRIBED(OverlayPopup)
};

} // namespace game
