// A trigger that may bring a boss onto the road when the truck enters it. There is at most one boss at a time.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/world/enemies/LocationsContainer.h"

namespace engine {
class RigidBody;
class SplineContainer;
enum class SceneLoadMode;
} // namespace engine

namespace game {

class AICarController;
class AIEnemyController;

class BossSpawner final : public LocationsContainer {
    DESCRIBED(BossSpawner)

    enum class BasicBossType { Car, Train };
    // Forward is pose 0, Backward pose 1. From pose 1 a train runs towards the end of its spline.
    enum class DirectionPreference { Random, Forward, Backward, BehindPlayer, TowardsPlayer };

    static bool HasActiveBoss() { return s_InstantiatedBoss && s_InstantiatedBoss->IsActive(); }
    static bool WasSpawnBlockedByAmuletWithin(float seconds);
    static void ClearActiveBoss() { s_InstantiatedBoss = nullptr; } // forgets it, and leaves it alone
    static void DespawnActiveBoss(bool immediate);
    static void ResetStatics();

    void Spawn(Ref<RigidBody> player, bool repostitionCurrentBoss);
    void SpawnNow();
    bool PassesSpawnChance() const;
    int GetSpawnIndexRelativeToPlayer(const RigidBody& player, bool behind) const;
    // Takes over the sounds of a truck boss that is going, and fades them.
    void ReparentAudioSources(AICarController& boss, bool realtime);

    Vec2i PointsCountRange() const override { return {2, 2}; }
    void OnTriggerEnter(Collider& other) override;
    void Validate(Validation& validation) override;

    Ref<Object> BossPrefab;
    float BossSpawnPercentage = 75;
    bool AmuletAffectsSpawnChance = true;
    BasicBossType BossType = BasicBossType::Car;
    DirectionPreference ForcedSpawnDirection = DirectionPreference::Random;
    std::vector<Ref<BossSpawner>> RandomSpawners; // one of them spawns in its place
    Ref<Object> MusicObject;
    WiredEvent<> OnBossSpawned; // not when a boss is only brought forward
    WiredEvent<> OnBossGone;    // however it went, unless it was replaced or the run is over

    std::vector<Ref<SplineContainer>> TrainSplineContainer;
    int SplineContainerIndex = 0;
    float SpeedInKMH = 60;
    float ScariedTrainTime = 5; // s after the big horn without a train

    float InitialVelocityFromCar = 1; // a truck boss's share of the truck's velocity

private:
    static void OnSceneLoaded(const std::string&, SceneLoadMode) { s_AccumulatedSpawnPercentage = 0; }
    static Ref<AIEnemyController> ActiveController();

    bool TryTakeActiveBossAway(const Collider& truck);
    int ChoosePose(Ref<RigidBody> player) const;
    Ref<SplineContainer> ChooseRails() const;
    void Launch(Object& boss, Ref<RigidBody> player) const;
    Routine Accompany(Ref<AIEnemyController> boss, bool isRepositioned);
    void OnDisable() override;

    float m_InitialExtraVelocity = 0; // m/s along its nose

    static inline Ref<Object> s_InstantiatedBoss;
    static inline PerRun<float, BossSpawner> s_AccumulatedSpawnPercentage = 0;
    static inline PerRun<float, BossSpawner> s_LastSpawnBlockedByAmuletTime = -k_Infinity;
};
DESCRIBE_ENUM(BossSpawner::BasicBossType, Car, Train)
DESCRIBE_ENUM(BossSpawner::DirectionPreference, Random, Forward, Backward, BehindPlayer, TowardsPlayer)

} // namespace game
