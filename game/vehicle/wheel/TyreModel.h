// The friction between one tyre and the ground during one physics step, and the spin that it leaves the wheel with.
#pragma once

#include "game/Game.h"

namespace game {

class FrictionPreset;

// One direction of a tyre: along its tread, or across.
struct Friction {
    DESCRIBED(Friction)

    float grip = 1;      // scales the force
    float stiffness = 1; // scales the slip

    float speed = 0; // m/s over the ground
    float slip = 0;
    float force = 0; // N
};

// Friction that comes from slip needs movement, so a standing tyre would creep. This pins it to where it stopped.
class StandstillHold {
public:
    // The way from the tyre's foot back to the pin, which drifts along with the ground.
    Vec3 WayBack(const Vec3& foot, const Vec3& groundDrift) {
        m_Pin = m_Pin ? *m_Pin + groundDrift : foot;
        return *m_Pin - foot;
    }
    void Release() { m_Pin.reset(); }

private:
    std::optional<Vec3> m_Pin;
};

// Made for one step. Call its stages in the order in which they stand here.
class TyreModel {
public:
    struct Conditions {
        float dt;
        float radius, inertia;
        float motorTorque, brakeTorque, rollingResistanceTorque;
        float load, loadRating; // N
        float carriedMass;      // kg: this wheel's share of the body
        bool isGrounded;
    };

    TyreModel(const Conditions& conditions, const FrictionPreset& preset, Friction& forward, Friction& side);

    // The force along the tread. Advances the wheel's spin and returns the torque that goes back to the drivetrain.
    float Roll(float& angularVelocity);
    // The force across the tread; `alignment` is 1 for a tyre that stands square on the ground.
    void Corner(float alignment);
    bool StandsStill() const;
    // Pulls the tyre back by these distances; along the tread only while the brake holds the wheel.
    void PullBack(float along, float across);
    // Neither force exceeds its peak, and a tyre that slips one way has less grip left for the other.
    void Limit(float circleStrength, float circleShape);

private:
    float SpinInAir(float angularVelocity, float resistingTorque) const;
    float SpinOnGround(float angularVelocity, float resistingTorque, float forceLimit);
    bool IsBrakeStronger() const { return std::abs(m_Now.motorTorque) < std::abs(m_Now.brakeTorque); }

    const Conditions m_Now;
    const FrictionPreset& m_Preset;
    Friction& m_Forward;
    Friction& m_Side;

    float m_GrippingLoad; // N
    float m_PeakForward, m_PeakSide;
    float m_SlipScale; // a loaded tyre is less stiff
    float m_SlipSpeed; // m/s by which slip is measured; never small, which would make it jitter
    float m_Spin = 0;  // rad/s after this step
    bool m_IsLocked = false;
};

} // namespace game
