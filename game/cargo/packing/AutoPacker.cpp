/*
 * Arranges all packages of a session together, by a depth-first search that steps back when a
 * package doesn't fit. PlacesOf first lists each package's possible places as sets of occupied
 * cells, and PlaceFrom then picks one for each entry in sorted order. All branches share one
 * budget of steps. The load is returned only if every entry found a place.
 */
#include "game/cargo/packing/AutoPacker.h"

#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

std::optional<PackageList> AutoPacker::PerformAutopacking(std::span<const PackingOperations::SessionPackage> packages) {
    AutoPacker packer;
    std::vector<Entry>& entries = packer.m_Entries;
    for (const PackingOperations::SessionPackage& package : packages) {
        if (const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(package.identity.ID()))
            entries.push_back({&package, PackageItemContent(kind), PlacesOf(kind, package.alreadyPositioned.get())});
        else
            Log::Error("Missing package data for {}", package.identity.ID());
    }
    // Packages with a known position come first, those among them that skip its restoring after
    // the rest, and unknown ones last. Within each group larger ones lead, as they are harder to
    // fit in later.
    std::ranges::stable_sort(entries, {}, [](const Entry& entry) {
        const PackageData* known = entry.package->alreadyPositioned.get();
        return std::tuple(!known, known && known->SkipRestorePosition, -entry.item.Info->TotalSlots());
    });

    if (!packer.PlaceFrom(0, {})) {
        Log::Info("Autopacking steps exceeded.");
        return std::nullopt;
    }
    // The pointers lead into one span, so sorting by them brings back the session's order.
    std::ranges::sort(entries, {}, &Entry::package);
    PackageList load;
    for (const Entry& entry : entries)
        PackingOperations::PrepareItemForRealCarUsage(load, entry.item, entry.package->identity);
    return load;
}

// The grid is asked once; the search then only compares bits, and a hopeless load is answered within a frame.
std::vector<AutoPacker::Place> AutoPacker::PlacesOf(Ref<PackageInfo> kind, const PackageData* preferred) {
    const Vec3i size = PackingViewManager::CargoSpace();
    std::vector<Place> places;
    CargoController::AutoPackingContext context{[&](const CargoController::Placement& found) {
        Place& place = places.emplace_back(Place{found.cargoPos, found.cargoRot, {}});
        const PackageItemContent item(kind, nullptr, found.cargoPos, found.cargoRot);
        // Numbers the cells by x, then z, then y. In a space of 4 by 3 by 5, cell (1, 2, 3) is bit
        // (2 * 5 + 3) * 4 + 1 = 53.
        for (const Vec3i& cell : item.GetAllRotatedCargoSlotCoords())
            place.taken.set(size_t((cell.y * size.z + cell.z) * size.x + cell.x));
    }};
    using Rotations = std::span<const Vec3i>;
    CargoController::FindPositionsForNewPackage(*kind, {},
                                                kind->AllDimensionsAreEqual()
                                                    ? Rotations(PackingOperations::SingleDimensionRotations)
                                                    : Rotations(PackingOperations::DirectionlessRotations),
                                                PackingOperations::PlacementOf(preferred), &context);
    return places;
}

bool AutoPacker::PlaceFrom(size_t index, const Cells& taken) {
    // Every call costs a step, including the last one that finds all entries placed.
    if (m_StepsLeft-- <= 0)
        return false;
    if (index == m_Entries.size())
        return true;
    Entry& entry = m_Entries[index];
    for (const Place& place : entry.places) {
        if (m_StepsLeft <= 0)
            break;
        // The item is written only after all later entries have found a place, so failed branches
        // leave nothing to undo.
        if ((place.taken & taken).none() && PlaceFrom(index + 1, taken | place.taken)) {
            entry.item.InstantiatedCargoPos = place.cell;
            entry.item.InstantiatedCargoRotation = place.rotation;
            return true;
        }
    }
    return false;
}

} // namespace game
