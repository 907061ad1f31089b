// A coat of dirt on the truck. A clean truck costs no draw.
#pragma once

#include "game/truck/TruckCoat.h"

namespace game {

class DirtCoat : public TruckCoat {
    DESCRIBED(DirtCoat)

    virtual bool IsDirty() const = 0;
    bool IsDrawn() const final { return IsDirty(); }

protected:
    using TruckCoat::TruckCoat;
    void OnFirstFrame() override;
};

} // namespace game
