// Scenery that breaks into debris when it is hit fast enough, and is solid otherwise. Enemies plough through it.
// With a stored id it stays gone.
#pragma once

#include "engine/physics/ContactVeto.h"
#include "engine/scene/WiredEvent.h"
#include "game/foundation/saving/PotentialStoredId.h"
#include "game/truck/skills/RamSkill.h"

#include <unordered_map>

namespace engine {
class RigidBody;
}

namespace game {

class BaseEnemyController;
class DestructionAudioController;

class DestructableEnviro final : public PotentialStoredId {
    DESCRIBED(DestructableEnviro)

    // By the id of the body's object.
    static void RegisterAIController(int bodyId, Ref<BaseEnemyController> controller);
    static void UnregisterAIController(int bodyId);
    static void RegisterSceneClear() { RunStatic::ResetAllOf<DestructableEnviro>(); }

    void ResolveCollision(RigidBody* movingBody, const Collider& hitCollider, const Vec3& relativeVelocity,
                          float impulse);
    bool IsBroken() const;

    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionStay(const Collision& collision) override;
    void OnTriggerEnter(Collider& other) override;

    static inline auto& IsUsingRam = RamSkill::IsFitted; // then the other speed counts

    float MinSpeedToDestroy = 10, MinSpeedToDestroyRam = 100; // km/h
    Ref<Object> HealthyRoot;                                  // what shows while it is whole
    Ref<Object> DebrisRoot;
    std::vector<Ref<Object>> DebrisPrefabs; // copied below that when it breaks
    Ref<Collider> MainCollider;
    Ref<Object> audioSource;           // has the DestructionAudioController
    float DebrisImpactForce = 10;      // kg; times the hitter's velocity, each piece's impulse
    float DebrisImpactForceLimit = -1; // N s; none unless above 0
    float DebrisAngleVariation = 15;
    float DebrisLifeTime = 3; // until it freezes
    float SpeedReduction = 5; // km/h
    bool EnemiesIgnoreSpeed = true;
    bool AudioIgnoresLowVelocity = true;
    bool CountsAsFence = false;
    WiredEvent<> OnHardHit, OnTooWeakHit;

private:
    using Thresholds = std::unordered_map<int, float>; // by the id of the collider's object

    static bool OnContactModify(const ContactVeto::Pair& pair);

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;

    float Threshold() const { return IsUsingRam ? MinSpeedToDestroyRam : MinSpeedToDestroy; }
    void TakeWeakHit(const RigidBody& movingBody, float kmh, float impulse);
    void Break(RigidBody& movingBody, bool byEnemy);
    void ScatterDebris(const Vec3& velocity);
    void SlowDown(RigidBody& movingBody) const;
    void SoundBreak(bool byEnemy) const;
    void Scrape(const Collision& collision) const;
    Ref<DestructionAudioController> SoundsOrWarning() const;
    static Routine DebrisCleanup(Ref<Object> debrisRoot, float lifeTime);

    static inline PerRun<Thresholds, DestructableEnviro> s_ColliderIdToMinSpeedSquared,
        s_ColliderIdToMinSpeedSquaredRam; // (m/s)²
    static inline PerRun<std::unordered_map<int, Ref<BaseEnemyController>>, DestructableEnviro>
        s_BodyIdToAICarController;

    Ref<DestructionAudioController> destructionAudioController;
    int m_RegisteredId = 0;
    float lastTimeCalled = 0; // real time of the last knock
};

} // namespace game
