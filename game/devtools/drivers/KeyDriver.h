// A driver for drive files who has only keys, and a person's reaction: full lock or none, and a quarter second late.
#pragma once

#include "game/Game.h"

#include <deque>

namespace engine {
class SplineContainer;
}

namespace game {

class KeyDriver {
public:
    // Towards the road's end. It never brakes: above that speed it lets go of the throttle.
    KeyDriver(Ref<SplineContainer> road, float kmh) : m_Road(road), m_Kmh(kmh) {}

    // Once a frame. False once the road or the vehicle is gone.
    bool Drive();

private:
    struct Decision {
        float time, steering;
    };

    Ref<SplineContainer> m_Road;
    float m_Kmh;
    std::deque<Decision> m_Decisions; // that have not reached the fingers yet
    float m_Sloppiness = 0;           // m beside the road's middle that it aims at
    float m_NextLapse = 0;
};

} // namespace game
