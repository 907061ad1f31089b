/*
 * Holds what a boss needs besides its driving. Derived classes call StartHandler and
 * UpdateHandler, while OnDestroy runs DestroyHandler: the first registers the boss's body with
 * DestructableEnviro, the last takes it out, and the update in between removes a boss that is too
 * far off and feeds the fog zone. The remaining methods answer where to aim and whether the way is
 * free, and leave the steering to the caller.
 */
#include "game/world/enemies/AIEnemyController.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/foundation/SelfDestruct.h"
#include "game/truck/PlayerCar.h"
#include "game/world/enemies/AriadneDispenser.h"
#include "game/world/enemies/hazards/DeadlyFogZone.h"
#include "game/world/scenery/DestructableEnviro.h"

namespace game {

DESCRIBE(AIEnemyController) {
    BASE(BaseEnemyController);
    FIELD(Target);
    FIELD(TargetSetter);
    FIELD(AriadneSightDistance);
    FIELD(SightHeightOverTransform);
    FIELD(SightSphereRadius);
    FIELD(BossRootObject);
    FIELD(MaxDistanceFromPlayer);
    FIELD(AllowDestructionIfFacingPlayer);
    FIELD(m_SpawnDistanceProtectionTime);
    FIELD(m_ObjectsToReparentOnKill);
    FIELD(m_ReparentedObjectsDuration);
    FIELD(m_Obstacles);
    FIELD(m_RigidbodyForCollisions);
    FIELD(MusicObject);
    FIELD(m_DeadlyFogZone);
    FIELD(DeadlyFogMaxSpeed);
    FIELD(OnRemoved);
    OPERATION(DestroyGracefully);
}

void AIEnemyController::Validate(Validation& validation) {
    if (!BossRootObject || !m_RigidbodyForCollisions)
        validation.Error("{} needs a BossRootObject and a m_RigidbodyForCollisions", Label());
}

void AIEnemyController::StartHandler() {
    m_SpawnTime = Clock::GameTime();
    if (!m_RigidbodyForCollisions)
        return;
    // The id is stored, so that DestroyHandler can unregister without asking the body again.
    m_RegisteredBodyId = m_RigidbodyForCollisions->GetObject().Id();
    DestructableEnviro::RegisterAIController(*m_RegisteredBodyId, this);
}

void AIEnemyController::DestroyHandler() {
    // The exchange empties the id, so a second call does nothing.
    if (const std::optional<int> id = std::exchange(m_RegisteredBodyId, {}))
        DestructableEnviro::UnregisterAIController(*id);
}

void AIEnemyController::UpdateHandler() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck)
        return;
    // A negative spawn time means that StartHandler hasn't run; such a boss can't be removed for
    // its distance.
    const bool isProtected = m_SpawnTime < 0 || Clock::GameTime() - m_SpawnTime < m_SpawnDistanceProtectionTime;
    if (!isProtected && BossRootObject && m_RigidbodyForCollisions) {
        const Vec3 way = truck->GetObject().Position() - m_RigidbodyForCollisions->Position();
        if (Length(way) > MaxDistanceFromPlayer) {
            // A negative dot product means that the truck is behind the boss. With the flag off
            // and a limit of 40, a boss 50 away goes if it faces away and stays if it faces the
            // truck.
            if (AllowDestructionIfFacingPlayer || Dot(way, FacingDirection()) < 0)
                DestroyGracefully(false);
            // Leaves the fog detection as it was, also for a boss that stays.
            return;
        }
    }
    if (m_DeadlyFogZone)
        m_DeadlyFogZone->SetDetection(IsDeadlyFogPossible());
}

bool AIEnemyController::InstanceNeedsToStayIntact() const {
    return m_DeadlyFogZone && m_DeadlyFogZone->InFogAnimation();
}

bool AIEnemyController::IsDeadlyFogPossible() const {
    // Without a body there is no speed to judge by, and so no fog.
    return m_RigidbodyForCollisions && Length(m_RigidbodyForCollisions->Velocity()) <= DeadlyFogMaxSpeed;
}

void AIEnemyController::DestroyGracefully(bool) {
    // Guards against a repeated call, which would raise OnRemoved and create the remains again.
    if (!BossRootObject || BossRootObject->IsDestroyed())
        return;
    OnRemoved.Raise();
    // The remains stand beside the boss under the same parent, at its pose. The parts must move
    // there before the root is destroyed, or they would go with it; SelfDestruct clears them up
    // after m_ReparentedObjectsDuration.
    const Ref<Object> remains = Object::Create("ReparentedOnKill", BossRootObject->Parent());
    remains->SetPose(BossRootObject->Position(), BossRootObject->Rotation());
    remains->Add<SelfDestruct>()->TimeToDestroy = m_ReparentedObjectsDuration;
    for (const Ref<Object>& part : m_ObjectsToReparentOnKill)
        if (part)
            part->SetParent(remains);
    BossRootObject->Destroy();
}

Vec3 AIEnemyController::GetTargetForAI(const Vec3& position, float maxSight) const {
    // Without a trail the distance doesn't matter, and without a Target either the caller gets its
    // own position back, so it has nowhere to go.
    if (!TargetSetter)
        return Target ? Target->Position() : position;
    const Vec3 truck = TargetSetter->GetObject().Position();
    // With a maxSight of 20, a truck 15 away is the target itself; at 35 the trail is asked, which
    // also discards its points older than the answer.
    return Distance(truck, position) <= maxSight ? truck : TargetSetter->GetClosestNodeForAI(position, maxSight);
}

bool AIEnemyController::BlocksSight(const Collider& collider) const {
    // The collider's body is tested first, or a collider without one would match a truck whose
    // body is null.
    const bool isTruck = collider.Body() && TargetSetter && TargetSetter->RigidbodyForCollisions() == collider.Body();
    return !isTruck && !collider.GetObject().FindInParents<DestructableEnviro>();
}

// Each query reports one hit. If that doesn't block, it joins seenThrough and the sweep is
// repeated without it, until nothing is hit or something blocks. After 32 such hits the way counts
// as free.
bool AIEnemyController::NoObstaclesInSight(const Vec3& from, const Vec3& to) const {
    std::array<Ref<Collider>, 32> seenThrough;
    QueryFilter filter{.layers = m_Obstacles, .leaveOutBody = m_RigidbodyForCollisions.Get()};
    for (size_t count = 0; count < seenThrough.size(); ++count) {
        filter.leaveOut = {seenThrough.data(), count};
        const auto hit = PhysicsQuery::Sphere(from + k_Up * SightHeightOverTransform, SightSphereRadius, to - from,
                                              Distance(from, to), filter);
        if (!hit || BlocksSight(*hit->collider))
            return !hit;
        seenThrough[count] = hit->collider;
    }
    return true;
}

// Looks for a point that sees both the boss and the target. After the straight line come points to
// one side and then the other, beside the middle and the target; a helperWaypointMaxDist of 5 puts
// them 5 to 6 away. The middle is listed twice, which gives it a second random distance in the
// sideways passes.
std::optional<Vec3> AIEnemyController::FindIntermediateTarget(const Vec3& target, float helperWaypointMaxDist) const {
    const Vec3 here = GetObject().Position(), middle = (here + target) / 2.0f;
    const Vec3 side = Normalized(Cross(Normalized(target - here), k_Up));
    for (int pass = 0; pass < 4; ++pass) {
        const float reach = pass < 2 ? 0 : pass == 2 ? -1 : 1; // the first two try the straight line in two halves
        for (const Vec3& base : {middle, pass == 0 ? here : target, middle}) {
            const Vec3 candidate =
                base + side * (reach * PhysicsRandom::Range(helperWaypointMaxDist, helperWaypointMaxDist + 1));
            if (NoObstaclesInSight(here, candidate) && NoObstaclesInSight(candidate, target))
                return candidate;
        }
    }
    return std::nullopt;
}

} // namespace game
