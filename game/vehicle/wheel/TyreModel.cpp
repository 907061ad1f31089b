/*
 * Works out what one tyre does to the ground in one step. The constructor derives the peaks and
 * the slip scale from the load; Roll then settles the wheel's spin and the force along the tread,
 * and Corner the force across it. PullBack adds to these forces and Limit bounds the sum, so it
 * has to come last. Results go straight into the two Friction objects of the caller, whose speeds
 * must be set beforehand.
 */
#include "game/vehicle/wheel/TyreModel.h"

#include "game/vehicle/wheel/FrictionPreset.h"

namespace game {

namespace {

// Peak force per newton of load, at a friction coefficient of 1.
constexpr float k_ForwardGrip = 1.35f, k_SideGrip = 1.9f;
constexpr float k_StandstillSpeed = 0.12f;  // m/s
constexpr float k_SlipPerDegree = 0.01111f; // about 1 at a right angle

} // namespace

DESCRIBE(Friction) {
    FIELD(grip);
    FIELD(stiffness);
    STATE(speed);
    STATE(slip);
    STATE(force);
}

TyreModel::TyreModel(const Conditions& conditions, const FrictionPreset& preset, Friction& forward, Friction& side)
    : m_Now(conditions), m_Preset(preset), m_Forward(forward), m_Side(side) {
    // The formula is this coefficient times a sine, so no friction value exceeds it. The lower
    // bound keeps the peaks from turning negative.
    const float peak = std::max(preset.BCDE.z, 1e-5f);
    m_GrippingLoad = Clamp(m_Now.load, 0, m_Now.loadRating);
    m_PeakForward = k_ForwardGrip * m_GrippingLoad * peak * forward.grip;
    m_PeakSide = k_SideGrip * m_GrippingLoad * peak * side.grip;
    // Falls from 1 without load to 0.6 at the load rating.
    m_SlipScale = m_Now.loadRating > 0 ? 1 - 0.4f * m_GrippingLoad / m_Now.loadRating : 1;
    // A step of 0.02 s gives 6 m/s. Below that speed slip is measured against 6, above it against
    // the forward speed itself.
    m_SlipSpeed = std::max(Clamp(300 * m_Now.dt, 1.5f, 10), std::abs(forward.speed));
}

float TyreModel::Roll(float& angularVelocity) {
    const float speed = m_Forward.speed;
    const float resistingTorque = std::max(0.0f, m_Now.brakeTorque + m_Now.rollingResistanceTorque);
    const float brakeForce = -Sign(speed) * resistingTorque / m_Now.radius;
    // A brake can stop the vehicle, but must not push it the other way.
    const float stoppingForce = m_Now.carriedMass * std::abs(speed) / m_Now.dt;
    // With the motor at least as strong as the brake, grip alone is the bound, or the vehicle
    // could not start from a speed of 0.
    const float limit = IsBrakeStronger() ? std::min(m_PeakForward, stoppingForce) : m_PeakForward;
    m_Forward.force = Clamp(m_Now.motorTorque / m_Now.radius + brakeForce, -limit, limit);

    angularVelocity = m_Spin = m_Now.isGrounded ? SpinOnGround(angularVelocity, resistingTorque, limit)
                                                : SpinInAir(angularVelocity, resistingTorque);
    m_Forward.slip = (speed - m_Spin * m_Now.radius) / m_SlipSpeed * m_SlipScale * m_Forward.stiffness;

    const float momentum = m_Now.inertia * std::abs(m_Spin);
    // While the force stays below its limit the brake cancels out, and what remains is the motor
    // torque with its sign turned.
    return Clamp((brakeForce - m_Forward.force) * m_Now.radius, -momentum, momentum);
}

float TyreModel::SpinInAir(float angularVelocity, float resistingTorque) const {
    // The torque that brings the spin to exactly 0 in this step, motor included. Braking with more
    // would turn the wheel backwards.
    const float stoppingTorque = std::abs(m_Now.motorTorque + m_Now.inertia * angularVelocity / m_Now.dt);
    const float torque = m_Now.motorTorque - Sign(angularVelocity) * std::min(resistingTorque, stoppingTorque);
    return angularVelocity + m_Now.dt * torque / m_Now.inertia;
}

float TyreModel::SpinOnGround(float angularVelocity, float resistingTorque, float forceLimit) {
    // The force at the tread that changes the spin by 1 rad/s in this step.
    const float forcePerSpin = m_Now.inertia / (m_Now.radius * m_Now.dt);

    // Drive and brake first. What is more than stops the wheel is left over to hold it against the ground.
    float force = (m_Now.motorTorque - Sign(angularVelocity) * resistingTorque) / m_Now.radius;
    float leftOver = 0;
    // True while the force works against the spin. At a spin of exactly 0 neither side holds and
    // nothing is left over, which is why a locked wheel keeps a spin of 1e-10 instead of 0.
    if (angularVelocity > 0 ? force < 0 : angularVelocity < 0 && force >= 0) {
        const float stoppingForce = std::abs(angularVelocity) * forcePerSpin;
        leftOver = std::max(0.0f, std::abs(force) - stoppingForce);
        force = Clamp(force, -stoppingForce, stoppingForce);
    }
    const float driven = angularVelocity + force / forcePerSpin;

    // Then the ground drags it towards rolling speed.
    const float drag = Clamp((m_Forward.speed / m_Now.radius - driven) * forcePerSpin, -forceLimit, forceLimit);
    // Locked means that the rest of the brake outweighs what the ground can do to turn the wheel.
    m_IsLocked = IsBrakeStronger() && leftOver > std::abs(drag);
    if (m_IsLocked)
        return m_Forward.speed + driven > 0 ? 1e-10f : -1e-10f; // the sign tells the next step which way to brake
    return driven + drag / forcePerSpin;
}

void TyreModel::Corner(float alignment) {
    // Sliding sideways at 1 m/s with a slip speed of 6 is an angle of 9.5 degrees, and so a slip
    // of about 0.105 before scale and stiffness.
    const float slipAngle = std::atan(m_Side.speed / m_SlipSpeed) * k_RadiansToDegrees;
    m_Side.slip = slipAngle * k_SlipPerDegree * m_SlipScale * m_Side.stiffness;

    const float coefficient = m_Preset.GetCurve().Evaluate(std::abs(m_Side.slip));
    const float force = -Sign(m_Side.slip) * coefficient * k_SideGrip * m_GrippingLoad * m_Side.grip;
    // The force that ends the sideways movement within this step; more would throw the tyre to the
    // other side and make it swing.
    const float stoppingForce = m_Now.carriedMass * std::abs(m_Side.speed) / m_Now.dt;
    m_Side.force = Clamp(force, -stoppingForce, stoppingForce) * alignment;
}

bool TyreModel::StandsStill() const {
    return m_Now.isGrounded && std::abs(m_Forward.speed) < k_StandstillSpeed &&
           std::abs(m_Side.speed) < k_StandstillSpeed;
}

void TyreModel::PullBack(float along, float across) {
    const float stiffness = m_Now.carriedMass / m_Now.dt;
    // Added after Corner's own bound, so that a tyre without sideways speed can still be held on a
    // slope.
    m_Side.force += across * stiffness;
    if (m_IsLocked)
        m_Forward.force += along * stiffness;
}

void TyreModel::Limit(float circleStrength, float circleShape) {
    float& along = m_Forward.force;
    float& across = m_Side.force;
    along = Clamp(along, -m_PeakForward, m_PeakForward);
    across = Clamp(across, -m_PeakSide, m_PeakSide);

    const bool isMoving = std::abs(m_Forward.speed) > 2 || std::abs(m_Spin) > 4;
    if (circleStrength <= 0 || !isMoving)
        return;
    // Measured in peak slips, so a length of 1 is where grip is highest and the tyre begins to
    // slide.
    const Vec2 slip = Vec2(m_Forward.slip, m_Side.slip) / m_Preset.peakSlip;
    if (LengthSquared(slip) <= 1)
        return;
    // Past the peak there is one force, and it points against the slip.
    const Vec2 way = Normalized(Vec2(slip.x * circleShape, slip.y));
    // The squares of a unit vector add up to 1, so this is a weighted mean of the two forces. With
    // a way of (0.6, 0.8), forces of 1000 and 2000 and a strength of 1, it is 360 + 1280 = 1640,
    // which leaves -984 along and -1312 across.
    const float force = circleStrength * (Square(way.x) * std::abs(along) + Square(way.y) * std::abs(across));
    along = (1 - circleStrength) * along - way.x * force;
    across = (1 - circleStrength) * across - way.y * force;
}

} // namespace game
