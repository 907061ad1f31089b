// PlayerCar: the forces that make the truck kinder and livelier than physics alone would.
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

namespace {
constexpr float k_BrakesPressed = 0.1f;
constexpr float k_LevellingSpring = 25, k_LevellingDamper = 14; // 1/s², 1/s
constexpr float k_SwayFreeLevel = 1.2f;                         // a suspension of this level doesn't sway
constexpr float k_FullSwaySpeed = 20;                           // m/s
constexpr float k_LeastSway = 100;                              // N m s
} // namespace

void PlayerCar::OnPhysicsStep() {
    if (!m_VehicleController || !CarRigidbody || CarRigidbody->IsKinematic())
        return;
    LimitMudDeceleration();

    const float stickiness = StickyTiresFactor();
    // Reach and steering are settings that last, so they are applied again only when the factor
    // has moved away from the one ApplyStickyTiresReach noted. The skyhook is a force and has to
    // be added in each step.
    if (!Near(stickiness, m_AppliedReachFactor)) {
        ApplyStickyTiresReach();
        ApplyStickyTiresSteering();
    }
    ApplyStickyTiresSkyhook(stickiness);

    LevelInTheAir();
    SwaySuspension();
}

// At walking pace mud lets the truck roll out. The push only gives back what the mud's drag takes.
void PlayerCar::LimitMudDeceleration() {
    const Ref<WheelPhysicsModifier> mud = WheelPhysicsModifier::AreaLiquidSettings;
    if (!mud || mud->MinMudSpeed <= 0 || mud->MudDecelLimit <= 0)
        return;
    // The push must not work against a driver who is braking.
    if (m_VehicleController->input->Brakes() >= k_BrakesPressed)
        return;

    const float dt = Clock::StepLength();
    const Vec3 forward = GetObject().Forward();
    const float slowest = mud->MinMudSpeed / k_KmhPerMetrePerSecond;
    // The limit is in km/h per second: 3.6 with a step of 0.02 s allows a loss of 0.02 m/s in that
    // step.
    const float allowedLoss = mud->MudDecelLimit / k_KmhPerMetrePerSecond * dt;
    float speed = Dot(CarRigidbody->Velocity(), forward);
    if (speed > 0 && speed < slowest && m_PrevMudForwardSpeed > speed + allowedLoss) {
        const float wanted = std::min(m_PrevMudForwardSpeed - allowedLoss, slowest);
        // Speed times damping is what the drag takes. With speed 1, damping 2, a wanted speed of
        // 1.1 and a step of 0.02 s, 5 m/s² would be needed but only 2 are given.
        const float push = std::min((wanted - speed) / dt, speed * CarRigidbody->LinearDamping());
        CarRigidbody->AddForce(forward * push, ForceKind::Acceleration);
        // The force has yet to act on the velocity, so its gain is added here for the comparison
        // in the next step.
        speed += push * dt;
    }
    m_PrevMudForwardSpeed = speed;
}

void PlayerCar::LevelInTheAir() {
    if (m_AirborneFlattenStrength <= 0 || m_VehicleController->IsGrounded())
        return;
    // Only level speed counts, so a truck that drops straight down isn't levelled by its fall.
    const float speed = Length(CarRigidbody->Velocity() * Vec3(1, 0, 1));
    // Between 5 and 15 m/s, a speed of 10 gives half the strength. If the two speeds leave no
    // range to blend over, the weight is a plain switch at the lower one.
    const float weight = m_AirborneFlattenFullSpeed > m_AirborneFlattenMinSpeed
                             ? InverseLerp(m_AirborneFlattenMinSpeed, m_AirborneFlattenFullSpeed, speed)
                             : float(speed >= m_AirborneFlattenMinSpeed);
    if (weight <= 0)
        return;

    // Turns the roof towards the sky and damps all turning but that about the roof's axis.
    const Vec3 up = GetObject().Up();
    // Its length is the sine of the tilt: nothing when upright, most when lying on a side, and
    // nothing again exactly upside down.
    const Vec3 tilt = Cross(Normalized(Physics::Gravity()), up);
    const Vec3 tumble = ProjectOnPlane(CarRigidbody->AngularVelocity(), up);
    const Vec3 correction = k_LevellingSpring * tilt - k_LevellingDamper * tumble;
    CarRigidbody->AddTorque(weight * m_AirborneFlattenStrength * correction, ForceKind::Acceleration);
}

void PlayerCar::SwaySuspension() {
    m_SuspensionSwayTimeLeft -= Clock::StepLength();
    if (m_SuspensionSwayTimeLeft > 0)
        return;
    // A cooldown of 3 s spaces the tries 3 to 6 s apart. It starts again even when the sway below
    // turns out too weak to apply.
    m_SuspensionSwayTimeLeft = m_SuspensionSwayCooldown * PhysicsRandom::Range(1.0f, 2.0f);

    // A level of 0.7 leaves a looseness of 0.5, and at 10 m/s the speed halves that again. From
    // level 1.2 up, or without parameters, there is no sway.
    const float looseness = m_CarParameters ? Clamp01(k_SwayFreeLevel - m_CarParameters->SuspensionLevel()) : 0;
    const float sway =
        looseness * m_SuspensionSwayStrength * Clamp01(Length(CarRigidbody->Velocity()) / k_FullSwaySpeed);
    if (sway < k_LeastSway)
        return;
    const float aboutX = PhysicsRandom::Range(-1.0f, 1.0f);
    const float aboutZ = PhysicsRandom::Range(-1.0f, 1.0f);
    CarRigidbody->AddTorque(sway * Vec3(aboutX, 0, aboutZ), ForceKind::Impulse);
}

} // namespace game
