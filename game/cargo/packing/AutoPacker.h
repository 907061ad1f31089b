// Finds a place on the bed for every package of a session: a depth-first search in which a package keeps its old place
// if it can, and large ones go before small ones.
#pragma once

#include "game/cargo/CargoController.h"
#include "game/cargo/packing/PackingOperations.h"

#include <bitset>

namespace game {

class AutoPacker {
public:
    static constexpr int k_StepBudget = 10'000;

    // The records of the new load, or nothing if it found no way. Kinds that the catalogue doesn't know are left out.
    static std::optional<PackageList> PerformAutopacking(std::span<const PackingOperations::SessionPackage> packages);

private:
    using Cells = std::bitset<128>; // a larger bed throws

    struct Place {
        Vec3i cell, rotation;
        Cells taken;
    };
    struct Entry {
        const PackingOperations::SessionPackage* package;
        PackageItemContent item;
        std::vector<Place> places; // on an empty bed, in the order in which they are tried
    };

    static std::vector<Place> PlacesOf(Ref<PackageInfo> kind, const PackageData* preferred);
    bool PlaceFrom(size_t index, const Cells& taken);

    std::vector<Entry> m_Entries; // in the order of the search
    int m_StepsLeft = k_StepBudget;
};

} // namespace game
