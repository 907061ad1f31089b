/*
 * Takes the boss through a charge: lining up, a wind-up with the horn, the boost, then a cooldown
 * with the brakes on. A set m_ChargingSeq means that a charge is running, and the cooldown is just
 * a deadline in game time. Every charge ends through EndCharge, whether its time is up or
 * something completes it early. OnFrame calls ReportCooldownEnd later, which readies the sounds
 * and flags for the next charge.
 */
#include "engine/animation/Tween.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/music/Music.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/enemies/hazards/Blast.h"
#include "game/world/enemies/truck/AICarController.h"

namespace game {

void AICarController::ChargeIfInLine(const Vec3& truck) {
    constexpr float k_CrossingSlack = 3; // degrees
    if (!EnableCharge || m_IsReversing || InCooldown() || m_VehicleController->SpeedSigned() <= ChargeMinSpeed)
        return;
    if (InChargingSequence()) {
        // An angle from before the charge must not count as a crossing after it.
        m_LastFrameAngleToPlayer.reset();
        return;
    }
    const Object& body = GetObject();
    const Vec3 way = truck - body.Position();
    const float angle = SignedAngle(ProjectOnPlane(body.Forward(), k_Up), ProjectOnPlane(way, k_Up), body.Up());
    const std::optional<float> before = std::exchange(m_LastFrameAngleToPlayer, angle);
    // In a fast turn the truck can jump across the cone between two frames. From -25 to 17 degrees
    // the sign changes and 17 is below 15 + 3, so it counts. From -170 to 170 the sign changes
    // behind the boss, which does not.
    const bool crossedNose =
        before && Sign(*before) != Sign(angle) && std::abs(angle) < ChargeDegrees + k_CrossingSlack;
    if ((crossedNose || std::abs(angle) <= ChargeDegrees) && Length(way) >= ChargeMinDist &&
        Length(way) <= ChargeMaxDist)
        StartCharge();
}

void AICarController::StartCharge() {
    const auto announce = [this] {
        Sounds().chargeComponent.PlayChargeHorn();
        OnChargeStarted.Raise();
        if (const Ref<Music> music = MusicObject ? MusicObject->Get<Music>() : nullptr;
            music && music->currentSequenceIndex >= 2)
            AudioManager::ForceSequence("Main1", false, false);
    };
    // ChargeDuration includes the wind-up: 4 s with a delay of 1 s leaves at most 3 s of boost. It
    // runs on the physics step because StepCharge applies forces.
    m_ChargingSeq = Tween::Start(*this, TweenClock::PhysicsStep)
                        .Call(announce)
                        .Wait(ChargeDuration)
                        .OnUpdate([this] { StepCharge(); })
                        .OnComplete([this] { EndCharge(); });
}

void AICarController::StepCharge() {
    constexpr float k_ExtraReversingBan = 3; // s
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!m_ChargingSeq || !truck)
        return;
    if (m_ChargingSeq->Elapsed() < ChargeBoostDelay) // the horn warns, and must be heard out
        return;
    const float now = Clock::GameTime();
    // The exchange lets the rush sound start only in the first step after the wind-up.
    if (!std::exchange(isCharging, true))
        Sounds().chargeAuxComponent.PlayAuxCharge();

    RigidBody& body = *m_VehicleController->vehicleRigidbody;
    const Vec3 forward = GetObject().Forward();
    // Completing runs this once more, so the sequence is forgotten first.
    if (Dot(truck->GetObject().Position() - body.Position(), forward) <= 0 && now > m_ChargingBrakesUntil) {
        // Only level speed is taken: at 0.75, 12 m/s becomes 3, while a fall goes on unchanged.
        body.AddForce(ProjectOnPlane(body.Velocity(), k_Up) * -ChargeRocketBrake, ForceKind::VelocityChange);
        // The braked boss would look stuck to ReverseIfStuck. With a cooldown of 4 s, the ban
        // lasts 7 s.
        m_ReversingForbiddenUntil = now + ChargeCooldown + k_ExtraReversingBan;
        std::exchange(m_ChargingSeq, {})->Complete();
    } else if (m_VehicleController->SpeedSigned() < ChargeMinSpeed) {
        // A charge that has lost its speed, perhaps against a wall, ends without the rocket brake.
        std::exchange(m_ChargingSeq, {})->Complete();
    } else if (IsBelowWantedSpeed()) {
        body.AddForce(forward * ChargeBoostPower, ForceKind::Acceleration);
    }
}

void AICarController::EndCharge() {
    isCharging = false;
    ChargeAuxComponent& rush = Sounds().chargeAuxComponent;
    // The rush is cut only if more of it is left than the stop clip lasts: with 6 s and 1.5 s,
    // before 4.5 s. Later it plays out.
    if (rush.source && rush.source->Time() < LengthOf(rush.Clip()) - LengthOf(Sounds().chargeComponent.chargeStopClip))
        rush.StopAuxCharge();
    // Needed when the time simply ran out, as nothing has cleared the handle then.
    m_ChargingSeq = nullptr;
    m_ChargingCooldownUntil = m_ChargingBrakesUntil = Clock::GameTime() + ChargeCooldown;
    m_CooldownEndNeedsReporting = true;
    OnChargeEnded.Raise();
}

void AICarController::EnterChargeCooldown(float duration) {
    // Completing raises OnChargeEnded through EndCharge. Otherwise it is raised here, but not
    // again during a cooldown that already runs.
    if (InChargingSequence())
        std::exchange(m_ChargingSeq, {})->Complete();
    else if (!InCooldown())
        OnChargeEnded.Raise();
    m_CooldownEndNeedsReporting = true;
    // Deadlines are only ever moved back: with 4 s left, a duration of 2 s changes nothing and one
    // of 6 s leaves 6.
    for (float* deadline : {&m_ChargingCooldownUntil, &m_ChargingBrakesUntil, &m_ReversingForbiddenUntil})
        *deadline = std::max(*deadline, Clock::GameTime() + duration);
}

void AICarController::ReportCooldownEnd() {
    m_CooldownEndNeedsReporting = chargeSuccesfull = false;
    ChargeAuxComponent& cries = Sounds().chargeAuxComponent;
    cries.isHurting = cries.isDisabled = false;
    cries.AuxChargeEnd();
    Sounds().chargeComponent.FadeoutChargeComponent();
    OnChargeCooldownEnded.Raise();
}

void AICarController::OnCollisionEnter(const Collision& collision) {
    constexpr float k_ForceUnit = 100'000, k_Depth = 1.25f, k_Radius = 5, k_CrashKmh = 40;
    if (collision.body && collision.object->Get<PlayerCar>() && !collision.Contacts().empty()) {
        // The blast sits below the contact so that it also lifts the truck. The default of 3 makes
        // a force of 300,000.
        Blast{collision.Contacts().front().point - k_Up * k_Depth, m_ExplosionForceOnCrash * k_ForceUnit, k_Radius}
            .Push(*collision.body);
        // Every hit on the truck pushes it, but only the first one in a charge brings the
        // laughter.
        if (isCharging && !std::exchange(chargeSuccesfull, true))
            Sounds().chargeAuxComponent.PlayLaughter();
    } else if (const float kmh = m_VehicleController->SpeedKmh(); isCharging && kmh > k_CrashKmh) {
        // The speed is passed on because it will have changed by the time the routine judges the
        // crash.
        StartRoutine(ComplainIfStopped(kmh));
    }
}

Routine AICarController::ComplainIfStopped(float crashKmh) {
    constexpr float k_StoppedKmh = 5, k_HurtKmh = 65;
    co_await Seconds{0.6f};
    ChargeAuxComponent& cries = Sounds().chargeAuxComponent;
    // No complaint if the boss still rolls, has hit the truck after all or has already complained.
    if (m_VehicleController->Speed() * k_KmhPerMetrePerSecond >= k_StoppedKmh || chargeSuccesfull || cries.isDisabled)
        co_return;
    cries.PlayDisabled();
    if (crashKmh >= k_HurtKmh)
        cries.PlayHurt();
}

} // namespace game
