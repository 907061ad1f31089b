// Keeps a running engine from droning: at a steady speed it steps back, and what the road does to the truck is heard.
#pragma once

#include "game/Game.h"

namespace game {

class VehicleController;

class EngineBreath {
public:
    void Follow(const VehicleController& vehicle);

    float Gain() const { return m_Gain; } // on the volume of the running engine
    float Pitch() const { return 1 + 0.015f * m_Jolt; }

private:
    float m_UsualSpeed = 0; // m/s, of the last seconds
    float m_Steadiness = 0; // 0 to 1
    float m_Rise = 0;       // m/s, upwards
    float m_Climb = 0;      // the slope under way
    float m_Jolt = 0;       // -1 to 1
    float m_Gain = 1;
};

} // namespace game
