// The animation that greets the truck at a point. No point has one yet.
#pragma once

#include "game/Game.h"

namespace game {

class PoiArrivalEffect : public Component {
public:
    void Play() {}
};

} // namespace game
