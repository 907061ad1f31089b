// A package with a body. It ties the body to the cargo record, turns hard knocks into damage, and remembers where it
// has lately lain on the truck, so that it can fly back there when it has just fallen out.
#pragma once

#include "game/cargo/PackageBase.h"
#include "game/cargo/PackageData.h"
#include "game/foundation/kinds/PositionWithRotation.h"

namespace engine {
class RigidBody;
}

namespace game {

class GameViewGraph;
class PackageInfo;

class PackageIdentifier final : public PackageBase {
    DESCRIBED(PackageIdentifier)
    static constexpr float ReturnToTrunkWindow = 0.65f; // seconds

    const std::string& ID() const; // of its kind
    const std::string& Source() const { return m_Source; }
    int CounterId() const { return m_CounterId; }
    bool Compare(const IPackageDataId& other) const { return PackageDataId().Compare(other); }
    void UpdateSource(std::string sourceMission, int packageSourceCounterId);
    PackageData PackageDataId() const; // the identity and nothing else

    int CurrentHP() const { return m_CurrentHP; }
    void UpdateHealth(int health) { m_CurrentHP = health; }
    void ApplyDamage(int damage);
    void ValidatePackageHealth(); // into the record; at 0 the package is removed everywhere
    void SyncVelocityTracking();  // after its velocity was set from outside, which is no knock

    Ref<RigidBody> Rigidbody() const;       // none once it has come to rest outside the trunk
    PositionWithRotation WorldPose() const; // as physics has it
    void DestroyStickyJoints() const;
    void DestroyPackage() const; // with its pivot

    void OnPackageOutsideOfTrunk() override;
    void MarkAsSpawnedOutsideTrunk();
    bool CanReturnToTrunk() const;

    // Poses on the player's truck, ending where it lay two seconds ago.
    std::vector<PositionWithRotation> GenerateLastPositionsList() const;
    std::vector<PositionWithRotation> GenerateReturnToTrunkPath() const; // from where it is now
    std::optional<PositionWithRotation> SafePosWithRotation() const;
    // From 0 at the first pose to 1 at the last.
    static PositionWithRotation GetPositionAt(std::span<const PositionWithRotation> poses, float t);

    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

    Ref<PackageInfo> Package;
    Ref<Object> Pivot;               // below the cargo controller; none for a package in the world
    bool IsReturningToTrunk = false; // sticky cargo is flying it back

private:
    static constexpr size_t k_TrailLength = 20;
    static constexpr float k_TrailInterval = 0.1f; // seconds

    void OnPhysicsStep() override;
    void TakeHit(float gForce);
    void ComeToRest();
    void OnFrame() override;
    PositionWithRotation PoseOnTruck() const;

    std::string m_Source;
    int m_CounterId = 0;
    mutable Ref<RigidBody> m_Rigidbody;
    Ref<GameViewGraph> m_OutputGraph; // if a developer has put one beside it

    int m_CurrentHP = 1;
    Vec3 m_PreviousVelocity{0};
    float m_MaxGForce = 0;
    float m_ForceAppliedAsDamage = 0; // the strongest recent hit; it fades

    std::vector<PositionWithRotation> m_LastPositions; // the newest first
    float m_TimeForNextPositionStorage = k_TrailInterval;
    float m_LeftTrunkTime = -k_Infinity;
    int m_LeftTrunkRebuildSerial = -1;
};

} // namespace game
