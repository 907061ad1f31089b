// Keeps a figure on a route, some way behind the truck, and touches nothing. It catches up from out of sight when the
// truck enters its stretch, falls back when the truck leaves that, and stays behind what the truck has just lost.
#pragma once

#include "game/Game.h"

namespace engine {
class SoundSource;
class SplineContainer;
} // namespace engine

namespace game {

class Escort final : public Component {
    DESCRIBED(Escort)

    Ref<SplineContainer> Route;
    Ref<Object> Figure;
    float FromZ = 0, ToZ = 0;
    float Distance = 10; // m along the route
    std::vector<Ref<Object>> Wheels;
    float WheelRadius = 0.5f;
    Ref<SoundSource> EngineSound; // a loop, the louder and higher the faster the figure goes

private:
    void OnEnable() override { m_Lag = k_OutOfSight; }
    void OnLateFrame() override;
    void Drive(float metres);

    static constexpr float k_OutOfSight = 30; // metres of lag
    float m_Lag = k_OutOfSight;               // beyond its distance, so that two that catch up together keep apart
    float m_WheelAngle = 0;
    float m_Effort = 0; // 0 standing .. 1 fast
};

} // namespace game
