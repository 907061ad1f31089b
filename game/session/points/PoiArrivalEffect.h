// The animation that greets the truck at a point. Not built yet: no point has one.
#pragma once

#include "game/Game.h"

namespace game {

class PoiArrivalEffect : public Component {
public:
    void Play() {}
};

} // namespace game
