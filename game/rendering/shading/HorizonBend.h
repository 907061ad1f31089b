// Lets the distant land bend along one stretch of the road only: elsewhere houses and tracks lie that far behind it.
// It stands on the parent of the markers that ShaderTexSetter reads.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace game {

class HorizonBend final : public Component {
    DESCRIBED(HorizonBend)

    Ref<Object> DistantLandFull;
    Curve FallAlongZ;     // the marker's scale in x, by where the truck is
    float Clearance = 12; // metres; the bend keeps so far behind a truck that leaves the road

private:
    void OnCreate() override { m_HomeX = GetObject().Position().x; }
    void OnFrame() override;

    float m_HomeX = 0;
};

} // namespace game
