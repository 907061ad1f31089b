/*
 * Turns the truck's speed and vertical velocity into a gain and a slight pitch change for the
 * running engine. Follow keeps smoothed state between calls, so it has to run once per frame for
 * one vehicle.
 */
#include "game/vehicle/sound/drivetrain/EngineBreath.h"

#include "engine/maths/Filter.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"

namespace game {

void EngineBreath::Follow(const VehicleController& vehicle) {
    constexpr float k_StepBack = -4.5f, k_Uphill = 14, k_Bumps = 2; // dB
    constexpr float k_HardJolt = 1;                                 // m/s2
    const Ref<RigidBody> body = vehicle.vehicleRigidbody;
    const float dt = vehicle.deltaTime;
    if (!body || dt <= 0)
        return;
    const auto follow = [dt](float& value, float target, float seconds) {
        value += (target - value) * std::min(dt / seconds, 1.0f);
    };
    const float speed = vehicle.Speed(), rise = body->Velocity().y;

    follow(m_UsualSpeed, speed, 3);
    // Within 0.7 m/s of the usual speed this is 1, beyond 2.2 it is 0, and 1.45 m/s off gives 0.5.
    const float steadiness = 1 - InverseLerp(0.7f, 2.2f, std::abs(speed - m_UsualSpeed));
    follow(m_Steadiness, steadiness, steadiness > m_Steadiness ? 2 : 0.4f);

    follow(m_Climb, Clamp(rise / std::max(speed, 4.0f), -0.2f, 0.25f), 0.6f);
    follow(m_Jolt, Clamp((rise - std::exchange(m_Rise, rise)) / dt / k_HardJolt, -1, 1), 0.15f);
    // Capped at 0 dB, so the gain never passes 1. Fully steady on a climb of 0.1 without a jolt:
    // -4.5 + 1.4 = -3.1 dB.
    m_Gain = DecibelsToGain(std::min(k_StepBack * m_Steadiness + k_Uphill * m_Climb + k_Bumps * m_Jolt, 0.0f));
}

} // namespace game
