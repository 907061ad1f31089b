// Keeps a figure on a route, some way behind the truck, and touches nothing. It catches up from out of sight when the
// truck enters its stretch, and falls back when the truck leaves that.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
}

namespace game {

class Escort final : public Component {
    DESCRIBED(Escort)

    Ref<SplineContainer> Route;
    Ref<Object> Figure;
    float FromZ = 0, ToZ = 0;
    float Distance = 10; // m along the route

private:
    void OnEnable() override { m_Gap = k_OutOfSight; }
    void OnLateFrame() override;

    static constexpr float k_OutOfSight = 40; // m
    float m_Gap = k_OutOfSight;
};

} // namespace game
