// A driver for drive files who doesn't know the way: it goes where the radio's arrow on the display points.
#pragma once

#include "game/devtools/drivers/RoadFollower.h"

namespace game {

class ArrowFollower {
public:
    explicit ArrowFollower(float kmh) : m_Kmh(kmh) {}

    // Once a frame. Without an arrow it brakes. False once the arrow has been gone for a while.
    bool Drive();

private:
    // On the ground, as a player would take it from the screen.
    std::optional<Vec3> ReadArrow();

    float m_Kmh;
    Ref<Object> m_Arrow;
    Ref<SplineContainer> m_Bearing; // a straight road from the truck that way
    std::optional<RoadFollower> m_Hands;
    float m_SecondsWithoutArrow = 0;
};

} // namespace game
