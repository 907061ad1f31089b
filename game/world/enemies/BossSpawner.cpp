/*
 * Decides whether a truck entering the trigger meets a boss, and sets that boss going.
 * OnTriggerEnter weighs the horn, a boss already there and the chance, then hands over to Spawn of
 * this spawner or one of RandomSpawners. Spawn copies the prefab, gives it rails or a velocity and
 * a target, and starts Accompany, which waits for its end. The current boss and the accumulated
 * chance are static, so all spawners share them, and one may replace a boss that another has made.
 */
#include "game/world/enemies/BossSpawner.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/Validation.h"
#include "game/foundation/CollisionDetector.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/boss/RatioBossSkill.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/enemies/AriadneDispenser.h"
#include "game/world/enemies/MixerHandover.h"
#include "game/world/enemies/train/AITrainController.h"
#include "game/world/enemies/truck/AICarController.h"

namespace game {

namespace {

void ReportEncounter(bool isTrain) {
    if (const auto progression = ContentManager::ProgressionLogic())
        progression->ReportMissionHandicap(MissionHandicapType::BossEncountered);
    if (const auto achievements = AchievementManager::ActiveInstance())
        achievements->ReportBossSpawned(isTrain);
}

} // namespace

DESCRIBE(BossSpawner) {
    BASE(LocationsContainer);
    FIELD(BossPrefab);
    FIELD(BossSpawnPercentage);
    FIELD(AmuletAffectsSpawnChance);
    FIELD(BossType);
    FIELD(TrainSplineContainer);
    FIELD(SplineContainerIndex);
    FIELD(ForcedSpawnDirection);
    FIELD(SpeedInKMH);
    FIELD(ScariedTrainTime);
    FIELD(InitialVelocityFromCar);
    FIELD(m_InitialExtraVelocity);
    FIELD(OnBossSpawned);
    FIELD(OnBossGone);
    FIELD(RandomSpawners);
    FIELD(MusicObject);
    STATE(s_AccumulatedSpawnPercentage);
    OPERATION(HasActiveBoss);
    OPERATION(DespawnActiveBoss);
    OPERATION(SpawnNow);
}

STARTUP_HOOK(Registration, BossSpawner::ResetStatics);

void BossSpawner::ResetStatics() {
    ClearActiveBoss();
    RunStatic::ResetAllOf<BossSpawner>();
    // Unsubscribing first keeps a repeated reset from leaving two subscriptions.
    Scenes::Loaded.Unsubscribe(&OnSceneLoaded);
    Scenes::Loaded.Subscribe(&OnSceneLoaded);
}

void BossSpawner::Validate(Validation& validation) {
    // A spawner with RandomSpawners passes the spawn on to them, so it needs no boss of its own.
    if (validation.sceneName.empty() || !RandomSpawners.empty())
        return;
    LocationsContainer::Validate(validation);
    const bool isTrain = BossType == BasicBossType::Train;
    const auto boss = BossPrefab ? BossPrefab->FindInChildren<AIEnemyController>(Search::IncludeInactive) : nullptr;
    // Wrong either way round: a train prefab for a Car spawner, or any other boss for a Train.
    if (!boss || bool(boss.As<AITrainController>()) != isTrain)
        validation.Error("{} needs a BossPrefab that is a {}", Label(), ToText(BossType));
    // The index counts from 0, so index 2 needs at least three splines.
    const auto lacksSpline = [&](const auto& rails) { return !rails || rails->Count() <= SplineContainerIndex; };
    if (isTrain && (TrainSplineContainer.empty() || std::ranges::any_of(TrainSplineContainer, lacksSpline)))
        validation.Error("{} needs rails in TrainSplineContainer", Label());
    if (!Near(GetObject().Scale(), Vec3(1)))
        validation.Error("{} must not be scaled, or its boss is too", Label());
}

bool BossSpawner::WasSpawnBlockedByAmuletWithin(float seconds) {
    // Before the first block the stored time is minus infinity, so no finite span reaches back to
    // it.
    return seconds >= Clock::GameTime() - s_LastSpawnBlockedByAmuletTime;
}

Ref<AIEnemyController> BossSpawner::ActiveController() {
    return HasActiveBoss() ? s_InstantiatedBoss->FindInChildren<AIEnemyController>() : nullptr;
}

void BossSpawner::DespawnActiveBoss(bool immediate) {
    // Has to be looked up before ClearActiveBoss, since it goes through s_InstantiatedBoss.
    const Ref<AIEnemyController> boss = ActiveController();
    ClearActiveBoss();
    if (boss)
        boss->DestroyGracefully(immediate);
}

void BossSpawner::OnTriggerEnter(Collider& other) {
    if (!CollisionDetector::IsMainCollider(other))
        return;
    if (BossType == BasicBossType::Train && Clock::GameTime() - PlayerCar::LastBigHornUseTime < ScariedTrainTime)
        return;
    // With a boss about, the chance isn't drawn: either the old one can be taken away and is
    // replaced for certain, or the trigger does nothing.
    const bool isRepositioning = HasActiveBoss();
    if (isRepositioning ? !TryTakeActiveBossAway(other) : !PassesSpawnChance())
        return;
    // The chosen spawner uses its own prefab, poses and rails; the tests above were made with this
    // one's settings.
    const Ref<BossSpawner> chosen =
        RandomSpawners.empty() ? this : RandomSpawners[PhysicsRandom::Range(0, int(RandomSpawners.size()))];
    chosen->Spawn(other.Body(), isRepositioning);
}

bool BossSpawner::TryTakeActiveBossAway(const Collider& truck) {
    const Ref<AICarController> boss = ActiveController().As<AICarController>();
    // Trains are neither taken away nor brought in as a replacement. A truck boss stays while its
    // fog is out, while it charges, or while it is closer than its reposition distance.
    if (!boss || BossType == BasicBossType::Train || boss->InstanceNeedsToStayIntact() || boss->InChargingSequence() ||
        Distance(boss->GetObject().Position(), truck.GetObject().Position()) < boss->DistanceFromPlayerToReposition)
        return false;
    // The sounds must move to this spawner before the boss is destroyed, or they would be cut off
    // with it.
    ReparentAudioSources(*boss, false);
    boss->DestroyGracefully(false);
    return true;
}

// Without the amulet's effect this is a plain draw: 75 beats the numbers 0 to 74 out of 0 to 99.
// With a multiplier below 1 the reduced chances add up instead, until they exceed 100. At 75 and
// 0.5 the sum goes 37.5, 75, 112.5, so the third attempt passes; the first two are noted as
// blocked. Spawn sets the sum back to 0.
bool BossSpawner::PassesSpawnChance() const {
    const float multiplier = RatioBossSkill::BossSpawnChanceMultiplier;
    if (!AmuletAffectsSpawnChance || multiplier >= 1)
        return BossSpawnPercentage > float(PhysicsRandom::Range(0, 100));
    s_AccumulatedSpawnPercentage += multiplier * BossSpawnPercentage;
    if (s_AccumulatedSpawnPercentage > 100)
        return true;
    s_LastSpawnBlockedByAmuletTime = Clock::GameTime();
    return false;
}

// Skips the tests of OnTriggerEnter and the choice among RandomSpawners; without a truck nothing
// happens.
void BossSpawner::SpawnNow() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        Spawn(truck->CarRigidbody, false);
}

void BossSpawner::Spawn(Ref<RigidBody> player, bool repostitionCurrentBoss) {
    // Before there is a boss: a train without rails would stand for good, and keep every other away.
    const bool isTrain = BossType == BasicBossType::Train;
    const Ref<SplineContainer> rails = isTrain ? ChooseRails() : nullptr;
    if (isTrain && !rails) {
        Log::Error("{0} has no rails for its train", Label());
        return;
    }

    s_AccumulatedSpawnPercentage = 0;
    const int pose = ChoosePose(player);
    // The boss becomes a child of this spawner, which is how OnDisable recognises its own.
    s_InstantiatedBoss = BossPrefab->Copy(GetWorldLocation(pose), GetWorldRotation(pose), &GetObject());
    ReportEncounter(isTrain);

    const Ref<AIEnemyController> boss = s_InstantiatedBoss->FindInChildren<AIEnemyController>();
    // The cast relies on the prefab type that Validate checks. The train starts at the point of
    // its spline nearest to the chosen pose.
    if (isTrain)
        boss.As<AITrainController>()->SetFollowerSplines(rails, SplineContainerIndex,
                                                         rails->NearestT(GetWorldLocation(pose), SplineContainerIndex),
                                                         pose == 1 ? 1 : -1, SpeedInKMH);
    else
        Launch(*s_InstantiatedBoss, player);
    // Without a player the boss gets neither target nor trail.
    if (player) {
        boss->Target = &player->GetObject();
        boss->TargetSetter = player->GetObject().FindInChildren<AriadneDispenser>();
    }
    StartRoutine(Accompany(boss, repostitionCurrentBoss));
    if (!repostitionCurrentBoss)
        OnBossSpawned.Raise();
}

// Null for an empty list or an empty entry; Spawn gives up in both cases.
Ref<SplineContainer> BossSpawner::ChooseRails() const {
    const int count = int(TrainSplineContainer.size());
    return count > 0 ? TrainSplineContainer[PhysicsRandom::Range(0, count)] : nullptr;
}

int BossSpawner::ChoosePose(Ref<RigidBody> player) const {
    using enum DirectionPreference;
    // The comparison itself is the index: false is pose 0, true pose 1.
    if (ForcedSpawnDirection == Forward || ForcedSpawnDirection == Backward)
        return ForcedSpawnDirection == Backward;
    if (ForcedSpawnDirection != DirectionPreference::Random)
        return player ? GetSpawnIndexRelativeToPlayer(*player, ForcedSpawnDirection == BehindPlayer) : 0;
    if (BossType == BasicBossType::Train)
        return PhysicsRandom::Range(0, 2);
    // A truck driving against the spawner's forward direction gets pose 1. One that stands, or is
    // missing, gets pose 0.
    return player && Dot(player->Velocity(), GetObject().Forward()) < 0;
}

int BossSpawner::GetSpawnIndexRelativeToPlayer(const RigidBody& player, bool behind) const {
    Vec3 travel = ProjectOnPlane(player.Velocity(), k_Up);
    // Below 0.1 m/s the velocity says little about the direction, so the truck's nose is used.
    if (LengthSquared(travel) < 0.01f)
        travel = ProjectOnPlane(player.GetObject().Forward(), k_Up);
    const auto ahead = [&](int pose) { return Dot(travel, Normalized(GetWorldLocation(pose) - player.Position())); };
    // The pose with the larger product lies more in the direction of travel. At 10 m/s with pose 0
    // straight ahead and pose 1 straight behind, the products are 10 and -10: behind gives 1,
    // otherwise 0. A tie gives 0.
    return behind ? ahead(0) > ahead(1) : ahead(0) < ahead(1);
}

// A truck at 20 m/s, a share of 0.5 and an extra of 5 along the same direction make 15 m/s.
// Without a body or a player the velocity is left alone.
void BossSpawner::Launch(Object& boss, Ref<RigidBody> player) const {
    if (const Ref<RigidBody> body = boss.FindInChildren<RigidBody>(); body && player)
        body->SetVelocity(player->Velocity() * InitialVelocityFromCar +
                          body->GetObject().Forward() * m_InitialExtraVelocity);
}

Routine BossSpawner::Accompany(Ref<AIEnemyController> boss, bool isRepositioned) {
    // Kept to tell this boss from a later one, as s_InstantiatedBoss may change during the waits.
    const Ref<Object> root = s_InstantiatedBoss;
    // Its vehicle has no sounds before its first frame.
    co_await NextFrame{};
    // The boss may have been destroyed during that first frame.
    if (boss && !boss->IsDestroyed()) {
        if (MusicObject)
            boss->SetMusicObject(MusicObject);
        isRepositioned ? boss->OnTeleportedSpawn() : boss->OnFirstSpawnInScene();
    }
    // Nor is its end told while a screen, which may have music of its own, holds the time.
    while ((HasActiveBoss() && s_InstantiatedBoss == root) || Clock::TimeScale() == 0)
        co_await NextFrame{};
    // If another boss has taken its place the chase goes on, and that boss's own Accompany reports
    // the end.
    if (!HasActiveBoss() && !CommonObjectReferences::IsKillPending())
        OnBossGone.Raise();
}

// The story calls the chase off when its job is given up. That ends Accompany too, so the end is told here.
void BossSpawner::OnDisable() {
    const Ref<Object> boss = s_InstantiatedBoss;
    // Leaves the boss alone when the spawner or its scene is itself going, and when the boss
    // belongs to another spawner.
    if (GetObject().IsDestroyed() || !Scenes::IsSceneLoaded(GetObject()) || !boss || boss->Parent() != &GetObject())
        return;
    ClearActiveBoss();
    // Destroyed directly instead of through DestroyGracefully, so no parts stay behind and
    // OnRemoved isn't raised.
    boss->Destroy();
    if (!CommonObjectReferences::IsKillPending())
        OnBossGone.Raise();
}

void BossSpawner::ReparentAudioSources(AICarController& boss, bool realtime) {
    constexpr float k_FadeSeconds = 0.3f;
    SoundManager& hub = boss.Sounds();
    // Clearing the flag lets the handover happen once; later calls find it false and return.
    if (!std::exchange(hub.onDestroyDisable, false))
        return;
    const MixerHandover handover(hub.mixer, boss.fadeoutMixerCopy, boss.exposedParameters);
    std::vector<Ref<Object>> holders{hub.engineSourceGO, hub.crashSourceGO, hub.otherSourceGO, hub.exhaustSourceGO,
                                     hub.transmissionSourceGO};
    // Holders that aren't set are dropped, since the loop uses each without a check.
    std::erase(holders, nullptr);
    for (const Ref<Object>& holder : holders) {
        holder->SetParent(&GetObject());
        for (const Ref<SoundSource>& source : holder->GetAll<SoundSource>())
            handover.Reroute(*source);
    }
    // Started on the spawner, so the fade doesn't depend on the boss. The list is moved away here,
    // so this has to come after the loop.
    StartRoutine(handover.FadeOut(k_FadeSeconds, realtime, std::move(holders)));
}

} // namespace game
