/*
 * Decides for each hit whether the object breaks or merely knocks. OnContactModify judges contacts
 * by thresholds that OnEnable registers, while collision and trigger callbacks lead to
 * ResolveCollision, which measures the hit in km/h and calls Break or TakeWeakHit. The enabled
 * flag of MainCollider doubles as the record of being whole, so breaking happens once. Speeds are
 * km/h in the fields and m/s in the physics, and the static tables are shared by all instances.
 */
#include "game/world/scenery/DestructableEnviro.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/impacts/DestructionAudioController.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/Chance.h"
#include "game/world/enemies/train/AITrainController.h"
#include "game/world/enemies/train/TrainImpactForwarder.h"
#include "game/world/enemies/truck/AICarController.h"
#include "game/world/scenery/DebrisAppearanceSync.h"

namespace game {

DESCRIBE(DestructableEnviro) {
    BASE(PotentialStoredId);
    FIELD(MinSpeedToDestroy);
    FIELD(MinSpeedToDestroyRam);
    FIELD(HealthyRoot);
    FIELD(DebrisRoot);
    FIELD(DebrisPrefabs);
    FIELD(MainCollider);
    FIELD(audioSource);
    FIELD(DebrisImpactForce);
    FIELD(DebrisImpactForceLimit);
    FIELD(DebrisAngleVariation);
    FIELD(DebrisLifeTime);
    FIELD(SpeedReduction);
    FIELD(EnemiesIgnoreSpeed);
    FIELD(AudioIgnoresLowVelocity);
    FIELD(CountsAsFence);
    FIELD(OnHardHit);
    FIELD(OnTooWeakHit);
    STATE(IsUsingRam);
    OPERATION(IsBroken);
}

namespace {

constexpr float k_LoudestKnock = 3.7f; // m/s that the hitter loses
constexpr float k_FaintestStrength = 0.15f, k_FaintestVolume = 0.1f;
constexpr float k_FullVolumeKmh = 10; // of a knock without an impulse
constexpr float k_KnockInterval = 0.1f;
constexpr float k_ScrapeSpeed = 2; // m/s

// Debris below such a component counts too, so flying pieces don't break the neighbours.
bool IsScenery(const Collider& collider) {
    return bool(collider.GetObject().FindInParents<DestructableEnviro>());
}

// What they stood on may have gone.
void RefindGroundForWheels() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->UpdateWheelCollisionNow();
}

} // namespace

// A second registration under the same id keeps the first controller. OnContactModify only asks
// whether the id is there.
void DestructableEnviro::RegisterAIController(int bodyId, Ref<BaseEnemyController> controller) {
    s_BodyIdToAICarController.try_emplace(bodyId, controller);
}

void DestructableEnviro::UnregisterAIController(int bodyId) {
    s_BodyIdToAICarController.erase(bodyId);
}

// True lets the pair through. Registered enemies pass at any speed; for others the table that
// matches the ram decides, and a pair without an entry stays solid.
bool DestructableEnviro::OnContactModify(const ContactVeto::Pair& pair) {
    if (s_BodyIdToAICarController.contains(pair.bodyId) || s_BodyIdToAICarController.contains(pair.otherBodyId))
        return true;
    const Thresholds& thresholds = IsUsingRam ? s_ColliderIdToMinSpeedSquaredRam : s_ColliderIdToMinSpeedSquared;
    for (const int id : {pair.otherColliderId, pair.colliderId})
        if (const auto found = thresholds.find(id); found != thresholds.end())
            return LengthSquared(pair.bodyVelocity + pair.otherBodyVelocity) > found->second;
    return false;
}

void DestructableEnviro::OnEnable() {
    if (!MainCollider || MainCollider->IsTrigger())
        return;
    ContactVeto::Mark(*MainCollider, OnContactModify);
    m_RegisteredId = MainCollider->GetObject().Id();
    // Stored squared and in m/s, to compare without a square root: 10 km/h is 2.78 m/s, so 7.7.
    // The tables keep the value from this moment, while Threshold reads the fields afresh, so a
    // speed changed later needs a new OnEnable.
    s_ColliderIdToMinSpeedSquared.try_emplace(m_RegisteredId, Square(MinSpeedToDestroy / k_KmhPerMetrePerSecond));
    s_ColliderIdToMinSpeedSquaredRam.try_emplace(m_RegisteredId, Square(MinSpeedToDestroyRam / k_KmhPerMetrePerSecond));
}

void DestructableEnviro::OnDisable() {
    // Uses the id noted in OnEnable, so the entries go even if MainCollider has been replaced or
    // lost since.
    s_ColliderIdToMinSpeedSquared.erase(m_RegisteredId);
    s_ColliderIdToMinSpeedSquaredRam.erase(m_RegisteredId);
}

void DestructableEnviro::OnFirstFrame() {
    // Broken in an earlier session: it goes straight to the broken state, without debris, sound or
    // events. The disabled collider makes IsBroken true as well.
    if (IsUsedUp()) {
        if (HealthyRoot)
            HealthyRoot->SetActive(false);
        if (MainCollider)
            MainCollider->SetEnabled(false);
        SetEnabled(false);
    } else if (audioSource) {
        destructionAudioController = audioSource->Get<DestructionAudioController>();
    }
}

bool DestructableEnviro::IsBroken() const {
    return MainCollider && !MainCollider->IsEnabled();
}

void DestructableEnviro::OnCollisionEnter(const Collision& collision) {
    if (!IsScenery(*collision.collider))
        ResolveCollision(collision.body.Get(), *collision.collider, collision.relativeVelocity,
                         Length(collision.impulse));
}

// Slower contacts must not go on to OnCollisionEnter, or OnTooWeakHit would be raised again and
// again while something leans on it.
void DestructableEnviro::OnCollisionStay(const Collision& collision) {
    // Who gathers speed while sliding along it is let through from then on, so it has to break.
    if (Length(collision.relativeVelocity) * k_KmhPerMetrePerSecond > Threshold())
        OnCollisionEnter(collision);
    else
        Scrape(collision);
}

void DestructableEnviro::OnTriggerEnter(Collider& other) {
    // A vehicle's sensors are triggers too, and reach far beyond it.
    if (RigidBody* body = other.Body(); body && MainCollider && !other.IsTrigger() && !IsScenery(other))
        ResolveCollision(body, *MainCollider, body->Velocity(), 0);
}

void DestructableEnviro::ResolveCollision(RigidBody* movingBody, const Collider& hitCollider,
                                          const Vec3& relativeVelocity, float impulse) {
    // Break and TakeWeakHit rely on this check: Break uses MainCollider without looking, and a
    // second hit on a broken object would scatter debris and count the fence again.
    if (!movingBody || !MainCollider || IsBroken())
        return;
    const bool byEnemy = hitCollider.GetObject().GetLayer() == Layer::Enemy;
    const Ref<TrainImpactForwarder> wagon = byEnemy ? movingBody->Get<TrainImpactForwarder>() : nullptr;
    // A wagon is measured by the impact velocity of the train that owns it, not by what the
    // contact reports.
    const float kmh =
        Length(wagon && wagon->Owner ? wagon->Owner->GetImpactVelocity() : relativeVelocity) * k_KmhPerMetrePerSecond;
    if (kmh >= Threshold() || (byEnemy && EnemiesIgnoreSpeed))
        Break(*movingBody, byEnemy);
    else
        TakeWeakHit(*movingBody, kmh, impulse);
}

void DestructableEnviro::TakeWeakHit(const RigidBody& movingBody, float kmh, float impulse) {
    OnTooWeakHit.Raise();
    // Impulse over mass is the speed the hitter lost, and 3.7 m/s is full volume: 1850 N s on 1000
    // kg is 1.85 m/s, so 0.5. Without an impulse the volume is speed over 10 km/h, but strength is
    // then 0, so it is heard only with AudioIgnoresLowVelocity off.
    const float strength = Clamp01(impulse / (k_LoudestKnock * movingBody.Mass()));
    const float volume = strength > 0 ? strength : kmh / k_FullVolumeKmh;
    const bool isAudible = strength >= k_FaintestStrength || !AudioIgnoresLowVelocity;
    if (!audioSource || !isAudible || volume <= k_FaintestVolume ||
        Clock::RealTime() < lastTimeCalled + k_KnockInterval)
        return;
    // Set before the sounds are looked up, so that a missing controller can't fill the log on
    // repeated knocks either.
    lastTimeCalled = Clock::RealTime();
    if (const Ref<DestructionAudioController> sounds = SoundsOrWarning())
        sounds->PlayCollisionImpactSound(volume);
}

// The order matters. Debris takes the hitter's velocity before SlowDown lowers it, the wheels look
// for ground once the collider is gone, and the appearance is applied after ScatterDebris has made
// the copies.
void DestructableEnviro::Break(RigidBody& movingBody, bool byEnemy) {
    if (HealthyRoot)
        HealthyRoot->SetActive(false);
    if (DebrisRoot)
        ScatterDebris(movingBody.Velocity());
    if (SpeedReduction > 0)
        SlowDown(movingBody);
    MainCollider->SetEnabled(false);
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance();
        achievements && CountsAsFence && !byEnemy)
        achievements->ReportFenceDestroyed();
    RefindGroundForWheels();
    OnHardHit.Raise();
    StoreUsedUp();
    if (audioSource)
        SoundBreak(byEnemy);
    if (const Ref<DebrisAppearanceSync> look = Get<DebrisAppearanceSync>(); look && DebrisRoot)
        look->Apply(*DebrisRoot);
}

void DestructableEnviro::ScatterDebris(const Vec3& velocity) {
    DebrisRoot->SetActive(true);
    for (const Ref<Object>& prefab : DebrisPrefabs)
        if (prefab)
            prefab->Copy(DebrisRoot);
    // Searched after the copying, so the pieces of the prefabs are pushed too.
    for (const Ref<RigidBody>& piece : DebrisRoot->FindAllInChildren<RigidBody>()) {
        const float angle = PhysicsChance::Between({-DebrisAngleVariation, DebrisAngleVariation});
        // The hitter's velocity, turned by up to DebrisAngleVariation degrees about a random axis.
        // At 10 m/s and a force of 10 a piece gets 100 N s whatever its mass, so light pieces fly
        // faster.
        const Vec3 impulse = AngleAxis(angle, PhysicsChance::Direction()) * velocity * DebrisImpactForce;
        piece->AddForce(DebrisImpactForceLimit > 0 ? ClampLength(impulse, DebrisImpactForceLimit) : impulse,
                        ForceKind::Impulse);
    }
    // If this object lies below HealthyRoot, Break has just made it inactive and it can't run the
    // routine, so the truck does. Without a truck the debris is not cleaned up.
    if (Component* host = IsActiveAndEnabled() ? static_cast<Component*>(this) : PlayerCar::ActiveInstance().Get())
        host->StartRoutine(DebrisCleanup(DebrisRoot, DebrisLifeTime));
}

// Static, with all it needs passed in, because it may run on the truck and outlast this component.
Routine DestructableEnviro::DebrisCleanup(Ref<Object> debrisRoot, float lifeTime) {
    co_await Seconds{lifeTime};
    // The debris may have been destroyed during the wait.
    if (!debrisRoot)
        co_return;
    // The pieces stay visible where they lie, but no longer move or block anything.
    for (const Ref<Collider>& collider : debrisRoot->FindAllInChildren<Collider>())
        collider->SetEnabled(false);
    for (const Ref<RigidBody>& piece : debrisRoot->FindAllInChildren<RigidBody>())
        piece->Destroy();
    RefindGroundForWheels();
}

// At 10 m/s a reduction of 5 km/h takes 1.39 m/s and leaves 8.61. An enemy that is animated in
// physics keeps its full speed.
void DestructableEnviro::SlowDown(RigidBody& movingBody) const {
    const Vec3 velocity = movingBody.Velocity();
    const float speed = Length(velocity);
    float floor = 0, factor = 1;
    if (const Ref<AICarController> van = movingBody.Get<AICarController>()) {
        // Capped at the current speed, so that a van slower than its minimum isn't sped up by the
        // hit: at 3 m/s with a minimum of 5 it keeps 3.
        floor = std::min(van->MinimumConservedSpeedOnImpact, speed);
        factor = van->SpeedReductionFactorOnImpact;
    }
    if (const Ref<BaseEnemyController> enemy = movingBody.Get<BaseEnemyController>();
        enemy && enemy->IsAnimatedInPhysics())
        floor = speed;
    const float loss = SpeedReduction / k_KmhPerMetrePerSecond * factor;
    movingBody.SetVelocity(Normalized(velocity) * std::max(speed - loss, floor)); // never backwards
}

// Needs audioSource, which Break has checked.
void DestructableEnviro::SoundBreak(bool byEnemy) const {
    if (const Ref<DestructionAudioController> sounds = SoundsOrWarning())
        sounds->PlayCollisionDestructionSound(1);
    const Ref<VehicleController> truck = PlayerCar::ActiveVehicle();
    if (truck && byEnemy)
        truck->soundManager->crashComponent.AddLowPassComponents(truck, *audioSource, false);
    if (truck && IsUsingRam)
        truck->soundManager->ramComponent.PlayRam();
}

void DestructableEnviro::Scrape(const Collision& collision) const {
    const Ref<DestructionAudioController> sounds = audioSource ? SoundsOrWarning() : nullptr;
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Only the player's truck scrapes; other bodies that slide along it are silent.
    if (!sounds || !truck || !collision.body || collision.object != &truck->GetObject())
        return;
    if (Length(collision.body->Velocity()) < k_ScrapeSpeed)
        sounds->StopScrape();
    else if (collision.pointCount > 1)
        sounds->PlayScrape(collision);
}

Ref<DestructionAudioController> DestructableEnviro::SoundsOrWarning() const {
    if (!destructionAudioController)
        Log::Warning("{}: Game Object has no DestructionAudioController atached", Label());
    return destructionAudioController;
}

} // namespace game
