// Keeps the game view between 16:10 and 16:9. Not built yet: there are no bars: the view is the whole screen.
#pragma once

#include "engine/platform/Screen.h"
#include "game/Game.h"

namespace game {

class LetterboxFrame {
public:
    static Vec2i GetViewPixelSize() { return {Screen::Width(), Screen::Height()}; }
};

} // namespace game
