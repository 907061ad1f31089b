// What both bosses do: aim for the truck, look for a way round obstacles, and go when they have fallen too far behind.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/world/enemies/BaseEnemyController.h"

namespace engine {
class RigidBody;
}

namespace game {

class AriadneDispenser;
class DeadlyFogZone;

class AIEnemyController : public BaseEnemyController {
    DESCRIBED(AIEnemyController)

    bool IsAnimatedInPhysics() const override { return false; }
    virtual Vec3 FacingDirection() const { return GetObject().Forward(); }
    virtual bool InstanceNeedsToStayIntact() const; // while its fog is out
    virtual void SetMusicObject(Ref<Object> musicObject) { MusicObject = musicObject; }
    virtual void OnFirstSpawnInScene() {}
    virtual void OnTeleportedSpawn() {}
    // With `immediate` nothing waits for game time, which the caller may be about to freeze.
    virtual void DestroyGracefully(bool immediate);
    virtual bool IsDeadlyFogPossible() const;

    // The truck within that distance, and else a point of its trail.
    Vec3 GetTargetForAI(const Vec3& position, float maxSight) const;
    // The boss itself, the truck and scenery that breaks are no obstacles.
    bool NoObstaclesInSight(const Vec3& from, const Vec3& to) const;
    std::optional<Vec3> FindIntermediateTarget(const Vec3& target, float helperWaypointMaxDist) const;

    void OnDestroy() override { DestroyHandler(); }
    void Validate(Validation& validation) override;

    Ref<Object> Target;
    Ref<AriadneDispenser> TargetSetter;
    float AriadneSightDistance = 20;
    float SightHeightOverTransform = 2.25f, SightSphereRadius = 1.5f;
    Ref<Object> BossRootObject;
    float MaxDistanceFromPlayer = 40;
    bool AllowDestructionIfFacingPlayer = true;
    Ref<Object> MusicObject;
    float DeadlyFogMaxSpeed = 1; // m/s
    WiredEvent<> OnRemoved;      // just before it leaves its parts behind

protected:
    void StartHandler();
    void UpdateHandler();
    void DestroyHandler();

private:
    bool BlocksSight(const Collider& collider) const;

    float m_SpawnDistanceProtectionTime = 1;
    std::vector<Ref<Object>> m_ObjectsToReparentOnKill;
    float m_ReparentedObjectsDuration = 5;
    LayerMask m_Obstacles = LayerMask::Of(Layer::Default, Layer::Ground, Layer::HidesTruck, Layer::Obstacles);
    Ref<RigidBody> m_RigidbodyForCollisions;
    Ref<DeadlyFogZone> m_DeadlyFogZone;

    float m_SpawnTime = -1;
    std::optional<int> m_RegisteredBodyId;
};

} // namespace game
