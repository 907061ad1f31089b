// Keeps the truck standing where its driver has stopped it, or where the game has put it down, until the next pedal.
// It also stops a truck that rolls back without having been put in reverse, as on a hill that is too steep for it.
#pragma once

#include "game/Game.h"

namespace game {

struct VehicleInputStates;

class StandingBrake {
public:
    void Pull();              // at any speed
    void LetRollForAMoment(); // something else than the engine moves the truck
    // Once a frame, with the driver's pedals and the speed towards the nose in m/s.
    void Update(const VehicleInputStates& pedals, float speed);
    bool IsOn() const { return m_IsOn; }
    bool IsParked() const; // has stood for a while, which the display shows and the handbrake's ratchet tells

private:
    bool m_IsOn = true;
    bool m_SlowsDown = false; // the last pedal worked against the motion
    bool m_WasFootOff = true; // since it is on
    bool m_Reverses = false;
    float m_StandsSince = 0; // game time
    float m_RollsUntil = -k_Infinity;
};

} // namespace game
