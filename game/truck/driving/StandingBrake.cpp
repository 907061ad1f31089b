/*
 * Decides from the pedals and the speed when a truck is held still and when it may reverse. Update
 * either watches for a reason to let go or, while the truck rolls, for a stop that calls Pull.
 * LetRollForAMoment releases the hold from outside.
 */
#include "game/truck/driving/StandingBrake.h"

#include "game/vehicle/input/VehicleInputStates.h"

namespace game {

namespace {
constexpr float k_PedalPressed = 0.1f;
constexpr float k_Standstill = 0.3f, k_WalkingPace = 1.5f; // m/s
constexpr float k_SecondsBeforeReverse = 0.5f, k_SecondsBeforeParking = 1;
constexpr float k_MomentOfRolling = 0.1f; // s
} // namespace

void StandingBrake::Pull() {
    m_IsOn = true;
    m_SlowsDown = m_WasFootOff = false;
    m_StandsSince = Clock::GameTime();
}

bool StandingBrake::IsParked() const {
    return m_IsOn && m_WasFootOff && Clock::GameTime() > m_StandsSince + k_SecondsBeforeParking;
}

void StandingBrake::LetRollForAMoment() {
    m_IsOn = false;
    m_SlowsDown = true;
    m_RollsUntil = Clock::GameTime() + k_MomentOfRolling;
}

void StandingBrake::Update(const VehicleInputStates& pedals, float speed) {
    const bool goes = pedals.throttle > k_PedalPressed, brakes = pedals.brakes > k_PedalPressed;
    const bool isFootOff = !goes && !brakes;
    const float pace = std::abs(speed);
    if (m_IsOn) {
        // While the truck still slides, the start of its stand moves along, so both delays count
        // from a real standstill.
        if (pace > k_Standstill)
            m_StandsSince = Clock::GameTime();
        // A brake that is still down from the stop will reverse, but not at once.
        const bool reverses = brakes && (m_WasFootOff || Clock::GameTime() > m_StandsSince + k_SecondsBeforeReverse);
        m_WasFootOff |= isFootOff;
        m_IsOn = !goes && !reverses;
        m_Reverses = reverses;
        return;
    }
    // Once begun, reversing lasts until the throttle is pressed, even with the foot off the brake.
    m_Reverses = !goes && (m_Reverses || (brakes && pace < k_Standstill));
    // Who has braked to walking pace and lets go means to stand.
    const bool hasStopped =
        isFootOff ? pace < (m_SlowsDown ? k_WalkingPace : k_Standstill) : brakes && m_SlowsDown && pace < k_Standstill;
    const bool rollsBack = speed < -k_Standstill && !goes && !m_Reverses;
    // Set only after hasStopped has used the old value: with the brake down at 0.2 m/s this turns
    // false, and the stop would be missed. With the foot off it keeps its value, so letting go of
    // the brake at 1 m/s still counts as a stop.
    if (!isFootOff)
        m_SlowsDown = goes ? speed < -k_Standstill : speed > k_Standstill;
    if ((hasStopped || rollsBack) && Clock::GameTime() > m_RollsUntil)
        Pull();
}

} // namespace game
