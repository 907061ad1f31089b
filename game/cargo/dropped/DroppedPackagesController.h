// The packages that lie in a scene: fallen off the truck, or left behind. It spawns those that the cargo record holds,
// and hands those that are picked up to the packing view. Without a controller the operations do nothing.
#pragma once

#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/foundation/kinds/PositionWithRotation.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class DroppedPackagesController final : public Component {
    DESCRIBED(DroppedPackagesController)
    static constexpr float AbandonedGridSpacing = 0.6f; // metres

    // A dropped package that is the truck's again, and its way back onto the bed.
    struct Return {
        Ref<PackageIdentifier> package;
        std::vector<PositionWithRotation> path;
    };

    static const std::vector<Ref<DroppedPackageController>>& GetCargo();
    static bool ContainsPackage(const IPackageDataId& identity);
    static void RemovePackage(const IPackageDataId& identity); // from the list; its object stays

    // For a package that has fallen off.
    static void ApplyParent(Object& package);
    static void RegisterDroppedPackage(DroppedPackageController& package);

    // For what can't stay where it lies, or lies out of a truck's reach, such as in a lake. None if it lies well.
    static std::optional<Vec3> BetterPlaceFor(const Vec3& place, bool canStay);

    // On a spiral around the drop zone; without one, behind the truck.
    static void SpawnAbandonedPackagesAtCar(const PackageList& abandoned, Ref<Object> dropZone);
    static Vec2i GetAbandonedGridCell(int index); // right, forward

    // Picking up: all of one frame go into one packing session, which takes its snapshot and then has them cleared.
    static void RegisterAsReadyToPickUp(const PackageData& record, Ref<Object> package);
    static void ClearDroppedPackagesReadyToPickup();

    // The record follows the world, or the world the record.
    static void ValidateSavedPositionOfDroppedPackages();
    static void RespawnMissingDroppedPackages();
    static void RemoveNotExistingDroppedPackages();

    // For sticky cargo.
    static void GetPackagesAbleToReturnToTrunk(std::vector<Ref<DroppedPackageController>>& result);
    static std::optional<Return> TryReturnToTrunk(Ref<DroppedPackageController> dropped);

    void OnCreate() override;

private:
    struct PickedUp {
        PackageData record;
        Ref<Object> object;
    };

    void OnFrame() override;
    void OnLateFrame() override;
    bool IsWaitingForOthers(const DroppedPackageController& package) const;
    void SpawnPackage(const PackageData& record);
    void SpawnAbandonedPackage(const PackageData& record, int index, Ref<Object> dropZone);
    Ref<DroppedPackageController> CreateFrozen(Ref<PackageInfo> kind, const PackageData& record,
                                               const PositionWithRotation& pose);

    static inline Ref<DroppedPackagesController> s_Instance;
    Ref<SplineContainer> m_Road;
    std::vector<Ref<DroppedPackageController>> m_DroppedPackages;
    std::vector<PickedUp> m_PackagesToPickUp, m_DroppedPackagesToClear;
};

} // namespace game
