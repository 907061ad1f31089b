// Leaves ripples behind a vehicle that wades, the more and the stronger the faster it goes. A wheel's probe calls it.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
class RigidBody;
} // namespace engine

namespace game {

class RippleSpawner final : public Component {
    DESCRIBED(RippleSpawner)

    void StaysInWater(bool isDeep = false);
    void ExitedFromWater();

    Ref<RigidBody> CarRigidbody;
    Ref<Object> RippleTemplate;
    Ref<Object> SpawningTransform; // the ripples' parent; none: this object
    int PoolSize = 10;             // copies that are made at the start and used in turn
    bool NoRipplesBelowSlowSpeed = true;
    float SlowSpeed = 0, FastSpeed = 12; // m/s, between which the pairs below are blended
    float SlowTimeBetweenSpawns = 0.5f, FastTimeBetweenSpawns = 0.15f;
    float SlowFadeOutWithTime = 0.8f, FastFadeOutWithTime = 0.8f;
    float SlowRippleTimeToLive = 2, FastRippleTimeToLive = 0.8f;
    float SlowRippleSpeed = 0.8f, FastRippleSpeed = 2;
    float SlowRippleStrength = 0.8f, FastRippleStrength = 2;
    float SlowRippleFoam = 0.5f, FastRippleFoam = 1;

    Ref<Object> AnimatedRippleEffect; // a bow wave, for shallow liquid
    float SlowSpeedForEffect = 0, FastSpeedForEffect = 12;
    float SlowRippleEffectScale = 1, FastRippleEffectScale = 3;
    float RippleEffectSpeedQuant = 2; // m/s; it grows in such steps
    Ref<ParticleSystem> ParticlesToInvert;
    float VelocityOverLifetimeZ = 0; // the z of their direction while driving forwards

private:
    void OnFirstFrame() override;

    void ShapeBowWave(float speed, float sense, bool isDeep);
    Ref<Object> MakeRestingRipple();
    void Spawn(float haste);

    float m_TimeSinceLastSpawn = 0;
    std::vector<Ref<Object>> m_Pool; // the oldest first
};

} // namespace game
