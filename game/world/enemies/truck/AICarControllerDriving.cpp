/*
 * Drives the boss by feeding the vehicle's input as a player would. SimulateInput sets the pedals,
 * steers for the chosen aim, checks whether the boss is stuck and sets the engine power last, so
 * that a reverse begun in this frame already counts for the power. Reversing, charging and
 * cooldown each change the speed, steering or power worked out here.
 */
#include "engine/animation/Tween.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/world/enemies/truck/AICarController.h"

namespace game {

float AICarController::EffectiveDesiredSpeedKMH() const {
    return DesiredSpeedKMH * SlowerBossSkill::EnemySpeedMultiplier;
}

bool AICarController::IsBelowWantedSpeed() const {
    // At the defaults, and with a skill multiplier of 1, a charge raises 20 km/h to 25.
    const float wanted = EffectiveDesiredSpeedKMH() * (InChargingSequence() ? ChargeDesiredSpeedMultiplier : 1);
    return m_VehicleController->Speed() * k_KmhPerMetrePerSecond < wanted && Clock::GameTime() > m_ChargingBrakesUntil;
}

float AICarController::ComputeEffectiveEnginePower() const {
    const float usual = m_PlayerEngineLevel < 0 ? 1 : m_EngineDependentSettings[m_PlayerEngineLevel].PowerModifier;
    // Reversing replaces the factor for the player's engine, while the cooldown applies on top of
    // either: a base of 200 gives 300 in reverse at 1.5, and 70 in a cooldown at 0.35 with a usual
    // factor of 1.
    return m_BasePower * (m_IsReversing ? PowerOnReverse : usual) * (InCooldown() ? ChargeCooldownEnginePower : 1);
}

void AICarController::SimulateInput() {
    WorkPedals();
    SteerFor(ChooseAim());
    ReverseIfStuck();
    m_VehicleController->powertrain->engine.maxPower = ComputeEffectiveEnginePower();
}

void AICarController::WorkPedals() {
    constexpr float k_NearlyStopped = 1.5f; // m/s
    VehicleInputHandler& input = *m_VehicleController->input;
    const bool drives = IsBelowWantedSpeed();
    // Held on to a standstill, the brake pedal would select reverse and drive off in it.
    const bool holds = !drives && m_VehicleController->SpeedSigned() < k_NearlyStopped;
    // The value -1 serves twice: it brakes a boss that is too fast and backs out one that is
    // reversing.
    input.SetVertical(holds ? 0 : drives && !m_IsReversing ? 1 : -1);
    input.SetHandbrake(holds ? 1 : 0);
}

Vec3 AICarController::ChooseAim() {
    const Vec3 here = GetObject().Position(), aim = GetTargetForAI(here, AriadneSightDistance);
    if (!TargetSetter)
        return aim;
    m_CurrentSightIsClear = NoObstaclesInSight(here, aim);
    m_HelperWaypointDuration -= Clock::FrameTime();
    // A detour ends when the aim is in sight, its time is up or it is reached. If the view is
    // still blocked, the next one is sought in the same frame.
    if (m_CurrentSightIsClear || m_HelperWaypointDuration < 0 ||
        (m_HelperWaypoint && Distance(here, *m_HelperWaypoint) <= HelperWaypointReachedDist))
        m_HelperWaypoint.reset();
    if (!m_CurrentSightIsClear && !m_HelperWaypoint) {
        m_HelperWaypoint = FindIntermediateTarget(aim, HelperWaypointMaxDist);
        m_HelperWaypointDuration = HelperWaypointDuration;
    }
    // Without a detour the boss heads for the aim itself.
    return m_HelperWaypoint.value_or(aim);
}

void AICarController::SteerFor(const Vec3& aim) {
    constexpr float k_FullLockAngle = 45;
    const Object& body = GetObject();
    // Seen from above: on a hill the difference in height would count as a bend.
    const float angle =
        SignedAngle(ProjectOnPlane(body.Forward(), k_Up), ProjectOnPlane(aim - body.Position(), k_Up), k_Up);
    // An angle of 22.5 degrees gives half lock at an Oversteering of 1. In reverse that becomes
    // -0.25, since the wheels must point the other way to swing the nose round.
    const float steering = Clamp(angle / k_FullLockAngle * Oversteering, -1, 1) * (m_IsReversing ? -0.5f : 1) *
                           (InChargingSequence() ? ChargeTurningLimit : 1);
    m_VehicleController->input->SetSteering(InCooldown() ? 0 : steering);
}

void AICarController::ReverseIfStuck() {
    const float kmh = m_VehicleController->SpeedKmh();
    // Stays set once reached, at 6 km/h by default, so a boss that has yet to pull away is not
    // taken for stuck.
    m_MinVelocityReached |= kmh > 1.5f * MinVelocityToReverse;
    if (!m_MinVelocityReached || kmh >= MinVelocityToReverse || ReversingTime <= 0 || m_ReversingSequence ||
        Clock::GameTime() <= m_ReversingForbiddenUntil)
        return;

    const auto kickIfStillStuck = [this] {
        // If halfway through it is not yet rolling back at 1.5 m/s, it gets a push of 3 m/s
        // backwards.
        if (m_VehicleController->SpeedSigned() > -1.5f)
            m_VehicleController->vehicleRigidbody->AddForce(GetObject().Forward() * -3.0f, ForceKind::VelocityChange);
    };
    m_IsReversing = true;
    // At the defaults the push is tested at 1.5 s and reversing ends at 3 s. The 3 s of waiting
    // after that keep the sequence alive, which holds off the next attempt.
    m_ReversingSequence = Tween::Start(*this)
                              .At(ReversingTime / 2)
                              .Call(kickIfStillStuck)
                              .At(ReversingTime)
                              .Call([this] { m_IsReversing = false; })
                              .Wait(ReversingCooldown)
                              .OnUpdate([this, start = GetObject().Position()] {
                                  // This can only end the reversing: coming back within the
                                  // distance does not start it again.
                                  m_IsReversing &= Distance(GetObject().Position(), start) <= ReversingMaxDistance;
                              });
}

} // namespace game
