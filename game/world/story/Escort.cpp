/*
 * Each late frame works out m_Lag, the metres by which the figure trails beyond its set distance,
 * and derives from it whether the figure shows, where on the route it stands and how far its sound
 * is faded. The pose comes from two points on the route, like two axles, and the distance moved
 * then drives the wheels and the engine sound.
 */
#include "game/world/story/Escort.h"

#include "engine/scene/SplineContainer.h"
#include "engine/sound/SoundSource.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(Escort) {
    BASE(Component);
    FIELD(Route);
    FIELD(Figure);
    FIELD(FromZ);
    FIELD(ToZ);
    FIELD(Distance);
    FIELD(Wheels);
    FIELD(WheelRadius);
    FIELD(EngineSound);
}

namespace {

constexpr float k_CatchUpSpeed = 5; // m/s faster than the truck
constexpr float k_HalfWheelbase = 2;
constexpr float k_Respect = 5;    // metres from its middle to what the truck has lost
constexpr float k_FastSpeed = 14; // m/s
constexpr float k_EffortRate = 2; // 1/s
constexpr float k_LowestPitch = 0.75f, k_HighestPitch = 1.15f;

} // namespace

void Escort::OnLateFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !Route || !Figure)
        return;
    const Vec3 ahead = truck->GetObject().Position();
    const bool escorts = ahead.z >= FromZ && ahead.z <= ToZ;
    m_Lag = MoveTowards(m_Lag, escorts ? 0 : k_OutOfSight, k_CatchUpSpeed * Clock::FrameTime());
    for (const Ref<DroppedPackageController>& lost : DroppedPackagesController::GetCargo()) {
        const Vec3 place = lost->GetObject().Position();
        // With a Distance of 10 and a package 20 m behind the truck, the lag becomes 15: the
        // figure keeps 25 m back, 5 behind the package. From 35 m on the package no longer counts,
        // or it would keep the figure hidden.
        const float lag = game::Distance(place, ahead) + k_Respect - Distance;
        if (place.z < ahead.z && lag < k_OutOfSight)
            m_Lag = std::max(m_Lag, lag);
    }
    const bool wasThere = Figure->IsActive();
    Figure->SetActive(m_Lag < k_OutOfSight);
    if (!Figure->IsActive())
        return;
    const float rear = Route->Advance(Route->NearestT(ahead), -Distance - m_Lag - k_HalfWheelbase);
    const Vec3 back = Route->Point(rear), front = Route->Point(Route->Advance(rear, 2 * k_HalfWheelbase));
    const Vec3 before = Figure->Position();
    Figure->SetPose((back + front) / 2.0f, LookRotation(front - back));
    // On the frame it appears, the jump from its old place is no driving and must not spin the
    // wheels.
    Drive(wasThere ? Dot(Figure->Position() - before, Figure->Forward()) : 0);
}

void Escort::Drive(float metres) {
    // 1 m on a wheel of 0.5 m radius is 2 rad, about 115 degrees.
    m_WheelAngle = Repeat(m_WheelAngle + metres / WheelRadius * k_RadiansToDegrees, 360);
    for (const Ref<Object>& wheel : Wheels)
        wheel->SetLocalEuler({m_WheelAngle, 0, 0});

    // In real time, so that it falls silent under a screen that stops the game.
    const float speed = Clock::FrameTime() > 0 ? std::abs(metres) / Clock::FrameTime() : 0;
    // At 7 m/s the goal is 0.5, which gives a pitch of 0.95.
    m_Effort = MoveTowards(m_Effort, Clamp01(speed / k_FastSpeed), k_EffortRate * Clock::UnscaledFrameTime());
    if (EngineSound) {
        EngineSound->volume = m_Effort * (1 - m_Lag / k_OutOfSight);
        EngineSound->pitch = Lerp(k_LowestPitch, k_HighestPitch, m_Effort);
    }
}

} // namespace game
