// For authors: strips a map of what only served to draw it.
#pragma once

#include "game/Game.h"

namespace game {

class MapForBuild final : public Component {
    DESCRIBED(MapForBuild)

    void RemoveWallpapers(); // of its own children
    void RemoveInactive();
};

} // namespace game
