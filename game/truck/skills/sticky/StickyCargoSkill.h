// Ties the packages to the bed, and fetches back those that have just slid or fallen.
//
// Holds are counted: the first ties, the last lets go. Other skills and save zones hold it too, unheard, whether it is
// fitted or not.
#pragma once

#include "game/foundation/kinds/PositionWithRotation.h"
#include "game/truck/skills/BaseSkill.h"

#include <map>

namespace engine {
class Tween;
}

namespace game {

class CargoController;
class DroppedPackageController;
class PackageIdentifier;

class StickyCargoSkill final : public BaseSkill {
    DESCRIBED(StickyCargoSkill)

    using Poses = std::vector<PositionWithRotation>; // in the truck's space

    StickyCargoSkill() : BaseSkill(SkillType::StickyCargo) {}

    bool SkillUsed(Ref<SkillSetting> skillSetting) override;
    void AddStickyCargoForExternalSkill(float duration);

    void StartStickyCargo(bool showToPlayer);
    void EndStickyCargo(bool showToPlayer);
    void StartHiddenStickyCargo() { StartStickyCargo(false); }
    void EndHiddenStickyCargo() { EndStickyCargo(false); }

    // Flies a package along the path onto the bed, through whatever is in the way.
    void ReturnFromOutside(Ref<PackageIdentifier> package, Poses path);

    static bool IsHoldingCargo() { return s_IsHoldingCargo; }
    static void ResetStatics() { RunStatic::ResetAllOf<StickyCargoSkill>(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void StartShownStickyCargo() { StartStickyCargo(true); }
    void EndShownStickyCargo() { EndStickyCargo(true); }

    static bool IsOnBedAndNear(const PackageIdentifier& package);
    void SnapBack(Ref<PackageIdentifier> package);
    void ReturnDroppedPackages();
    void StartSequence(Ref<PackageIdentifier> package, Poses poses);
    static void Land(Ref<PackageIdentifier> package, const Poses& path);

    void AddWigglingJoint(Ref<PackageIdentifier> package);
    void OnCargoRebuilt(CargoController& cargo);
    void LetGo();

    static inline PerRun<bool, StickyCargoSkill> s_IsHoldingCargo = false;
    int m_StickyCargoCount = 0, m_StickyCargoShownToPlayerCount = 0;
    std::map<Ref<RigidBody>, Ref<Tween>> m_ReturningSequences;
    std::set<Ref<RigidBody>> m_JointedBodies;
    std::vector<Ref<DroppedPackageController>> m_DroppedPackagesToReturn; // scratch
};

} // namespace game
