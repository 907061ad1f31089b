/*
 * Turns a vehicle's speed into ripples from a pool of copies. OnFirstFrame fills the pool with
 * resting copies. StaysInWater keeps the time, blends the slow and fast settings by speed and
 * spawns when the interval is up; ExitedFromWater starts the count anew. Spawn wakes the oldest
 * copy, which goes back to rest by itself if its template has RestAfterLoop.
 */
#include "game/water/ripples/RippleSpawner.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/water/ripples/RippleSourceController.h"

namespace game {

DESCRIBE(RippleSpawner) {
    BASE(Component);
    FIELD(CarRigidbody);
    FIELD(RippleTemplate);
    FIELD(SpawningTransform);
    FIELD(PoolSize);
    FIELD(NoRipplesBelowSlowSpeed);
    FIELD(SlowSpeed);
    FIELD(FastSpeed);
    FIELD(SlowTimeBetweenSpawns);
    FIELD(FastTimeBetweenSpawns);
    FIELD(SlowFadeOutWithTime);
    FIELD(FastFadeOutWithTime);
    FIELD(SlowRippleTimeToLive);
    FIELD(FastRippleTimeToLive);
    FIELD(SlowRippleSpeed);
    FIELD(FastRippleSpeed);
    FIELD(SlowRippleStrength);
    FIELD(FastRippleStrength);
    FIELD(SlowRippleFoam);
    FIELD(FastRippleFoam);
    FIELD(AnimatedRippleEffect);
    FIELD(SlowSpeedForEffect);
    FIELD(FastSpeedForEffect);
    FIELD(SlowRippleEffectScale);
    FIELD(FastRippleEffectScale);
    FIELD(RippleEffectSpeedQuant);
    FIELD(ParticlesToInvert);
    FIELD(VelocityOverLifetimeZ);
    OPERATION(StaysInWater);
    OPERATION(ExitedFromWater);
}

void RippleSpawner::OnFirstFrame() {
    if (AnimatedRippleEffect)
        AnimatedRippleEffect->SetActive(false);
    while (RippleTemplate && std::ssize(m_Pool) < PoolSize)
        m_Pool.push_back(MakeRestingRipple());
}

Ref<Object> RippleSpawner::MakeRestingRipple() {
    const Ref<Object> copy = RippleTemplate->Copy(SpawningTransform ? SpawningTransform : Ref<Object>(&GetObject()));
    if (const Ref<RippleSourceController> ripple = copy->Get<RippleSourceController>())
        ripple->SetResting(true);
    return copy;
}

// Each call adds a whole frame's time, so it should come once a frame.
void RippleSpawner::StaysInWater(bool isDeep) {
    m_TimeSinceLastSpawn += Clock::FrameTime();
    const Vec3 velocity = CarRigidbody ? CarRigidbody->Velocity() : Vec3(0);
    const float speed = glm::length(velocity);
    // Nearly at rest, forwards is taken. The test of speed also keeps a missing body, whose speed
    // is 0, from being asked for its object.
    const float sense = speed > 0.001f && Dot(velocity, CarRigidbody->GetObject().Forward()) < 0 ? -1 : 1;
    const float haste = CarRigidbody ? InverseLerp(SlowSpeed, FastSpeed, speed) : 0.5f;

    if (ParticlesToInvert)
        ParticlesToInvert->direction.z = sense * VelocityOverLifetimeZ;
    if (AnimatedRippleEffect)
        ShapeBowWave(speed, sense, isDeep);
    const bool isTooSlow = NoRipplesBelowSlowSpeed && CarRigidbody && speed < SlowSpeed;
    // With the defaults, 6 m/s makes haste 0.5 and the interval 0.325 s, halfway between 0.5 and
    // 0.15.
    if (!isTooSlow && m_TimeSinceLastSpawn >= Lerp(SlowTimeBetweenSpawns, FastTimeBetweenSpawns, haste))
        Spawn(haste);
}

void RippleSpawner::ExitedFromWater() {
    m_TimeSinceLastSpawn = 0;
    if (AnimatedRippleEffect)
        AnimatedRippleEffect->SetActive(false);
}

void RippleSpawner::ShapeBowWave(float speed, float sense, bool isDeep) {
    const bool shows = speed > SlowSpeedForEffect && !isDeep;
    AnimatedRippleEffect->SetActive(shows);
    if (!shows)
        return;
    const float step = RippleEffectSpeedQuant;
    // A step of 2 takes 6.8 m/s to 6, hence a scale of 2 with the defaults. A step of 0 can't be
    // divided by, so the speed is then used as it is.
    const float stepped = step > 0 ? float(RoundToInt(speed / step)) * step : speed;
    const float scale = Lerp(SlowRippleEffectScale, FastRippleEffectScale,
                             InverseLerp(SlowSpeedForEffect, FastSpeedForEffect, stepped));
    AnimatedRippleEffect->SetLocalScale({scale, scale, sense * scale});
}

void RippleSpawner::Spawn(float haste) {
    m_TimeSinceLastSpawn = 0;
    if (m_Pool.empty())
        return;
    // Brings the oldest to the end: A B C becomes B C A, and A is used even if it still runs. With
    // the defaults at 12 m/s, ten copies last 10 * 0.15 = 1.5 s, longer than the 0.8 s that a
    // ripple lives.
    std::ranges::rotate(m_Pool, m_Pool.begin() + 1);
    Ref<Object>& copy = m_Pool.back();
    if (!copy || copy->IsDestroyed()) // as those of a template with DestroyAfterLoop are
        copy = MakeRestingRipple();
    copy->SetPosition(GetObject().Position());
    if (const Ref<RippleSourceController> ripple = copy->Get<RippleSourceController>()) {
        ripple->SetResting(false);
        // These reach the RippleInfo when the ripple's own OnFrame next copies them.
        ripple->Strength = Lerp(SlowRippleStrength, FastRippleStrength, haste);
        ripple->Foam = Lerp(SlowRippleFoam, FastRippleFoam, haste);
        ripple->Speed = Lerp(SlowRippleSpeed, FastRippleSpeed, haste);
        ripple->TimeToLive = Lerp(SlowRippleTimeToLive, FastRippleTimeToLive, haste);
        ripple->FadeOutWithTime = Lerp(SlowFadeOutWithTime, FastFadeOutWithTime, haste);
    }
}

} // namespace game
