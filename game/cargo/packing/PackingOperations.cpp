/*
 * Carries packages from the truck's records to the stage and back. GatherNewAndAllPackages pairs
 * each identity with its old record, if that still gives a place, and PlacementOf turns the record
 * into a placement to prefer. Once a cell is chosen, SetInstantiatedObjectFromPivot moves the
 * object there and SimulatePackageFalling closes the gaps that the grid leaves.
 * PrepareItemForRealCarUsage then reads the object where it stands, so it has to come after the
 * settling.
 */
#include "game/cargo/packing/PackingOperations.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

namespace {

Vec3 PivotInWorld(const Vec3i& cell) {
    return CargoController::GetWorldPosForPackage(PackingViewManager::CargoSpace(), cell) +
           k_Up * PackingOperations::OffsetFromPivotToBottom;
}

Vec3 PivotOnBed(const Vec3i& cell) {
    const Vec3i size = PackingViewManager::CargoSpace();
    // Relative to the middle of the bed's floor: on a bed 4 cells wide, x 0 lies at -1.5 cells and
    // x 3 at 1.5, while y 0 gives half a cell of height.
    return (Vec3(cell) - Vec3(size.x - 1, -1, size.z - 1) / 2.0f) * CargoController::SingleElementSize;
}

} // namespace

std::vector<PackingOperations::SessionPackage> PackingOperations::GatherNewAndAllPackages(bool restoresLost) {
    std::vector<SessionPackage> packages;
    for (const auto& record : GeneralCargoController::GetPackagesOnTruck()) {
        // If lost packages are to be restored, any known base location will do, even on a record
        // that is marked to skip its old position.
        const bool hasPlace =
            restoresLost ? record->BaseLocation != PackageData::UnknownBaseLocation : !record->SkipRestorePosition;
        packages.push_back({RegisteredPackage(*record), hasPlace ? record : nullptr});
    }
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance())
        for (const RegisteredPackage& waiting : packing->RegisteredPackages)
            if (std::ranges::none_of(packages, [&](const auto& listed) { return listed.identity.Compare(waiting); }))
                packages.push_back({waiting, nullptr});
    return packages;
}

std::optional<CargoController::Placement> PackingOperations::PlacementOf(const PackageData* record) {
    if (!record)
        return std::nullopt;
    return CargoController::Placement{record->BaseLocation, record->BaseRotation};
}

void PackingOperations::SetInstantiatedObjectFromPivot(PackageItemContent& item, Ref<Object> packagePivot) {
    item.InstantiatedObject = packagePivot;
    packagePivot->SetPosition(PivotInWorld(item.InstantiatedCargoPos));
    packagePivot->SetLocalEuler(Vec3(item.InstantiatedCargoRotation));
    // The cached box still describes the former position.
    item.InvalidateCachedBounds();
}

void PackingOperations::SimulatePackageFalling(std::span<PackageItemContent> items) {
    constexpr float k_Clearance = 0.05f; // a sweep overlooks what it touches at its start
    std::vector<PackageItemContent*> order;
    for (PackageItemContent& item : items)
        if (item.InstantiatedObject)
            order.push_back(&item);
    std::ranges::stable_sort(order, std::greater(), [](const auto* item) { return item->CachedWorldBounds().max.y; });

    for (const PackageItemContent* item : order) {
        Object& pivot = *item->InstantiatedObject;
        const Ref<RigidBody> body = pivot.FindInChildren<RigidBody>();
        if (!body)
            continue;
        const Vec3 onGrid = pivot.Position(), raised = onGrid + k_Up * k_Clearance;
        pivot.SetPosition(raised);
        const auto support = PhysicsQuery::Sweep(*body, -k_Up, float(item->InstantiatedCargoPos.y),
                                                 {.layers = LayerMask::Of(Layer::Packages)});
        // The distance counts from the raised position: 0.15 leaves the object 0.10 below its grid
        // height, and 0.02 leaves it 0.03 above. If nothing is hit, the lift is undone.
        pivot.SetPosition(support ? raised - k_Up * support->distance : onGrid);
    }
}

void PackingOperations::PrepareItemForRealCarUsage(PackageList& newContent, const PackageItemContent& item,
                                                   const IPackageDataId& identity) {
    PackageData& record = *newContent.emplace_back(std::make_shared<PackageData>(PackageData::Identifying(identity)));
    record.BaseLocation = item.InstantiatedCargoPos;
    record.BaseRotation = item.InstantiatedCargoRotation;
    // The object's position includes what settling has changed, which the cell alone doesn't tell.
    record.RealPosition =
        item.InstantiatedObject ? item.InstantiatedObject->LocalPosition() : PivotOnBed(item.InstantiatedCargoPos);
    record.RealRotation = FromEuler(Vec3(item.InstantiatedCargoRotation));
}

void PackingOperations::SetLayerRecursively(Object& root, Layer layer) {
    root.VisitTree([layer](Object& object) { object.SetLayer(layer); });
}

} // namespace game
