// Shows the rim lights on the truck, while one reaches it.
#pragma once

#include "game/truck/TruckCoat.h"

namespace game {

class RimlightCoat final : public TruckCoat {
    DESCRIBED(RimlightCoat)

    RimlightCoat() : TruckCoat(true) {}

    bool IsDrawn() const override;
};

} // namespace game
