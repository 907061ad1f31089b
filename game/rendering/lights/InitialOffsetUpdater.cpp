/*
 * Keeps objects in a hash map of lists keyed by sector, so a lookup reads one list instead of
 * searching them all.
 */
#include "game/rendering/lights/InitialOffsetUpdater.h"

#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(InitialOffsetUpdater) {
    BASE(Component);
    FIELD(SectorDivision);
    STATE(OffsetableObjects);
    OPERATION(SectorsLists);
}

std::span<const Ref<Offsetable>> InitialOffsetUpdater::GetObjectsInSector(int sectorX, int sectorZ) const {
    // Uses find, so that asking about an unused sector adds no list. The span holds only until
    // that list next changes.
    const auto found = m_HashedPositionToOffset.find(GetPositionHashForSector(sectorX, sectorZ));
    return found == m_HashedPositionToOffset.end() ? std::span<const Ref<Offsetable>>() : found->second;
}

void InitialOffsetUpdater::RegisterObjectInSector(float x, float z, Ref<Offsetable> offsetable) {
    m_HashedPositionToOffset[HashAt(x, z)].push_back(offsetable);
    ++OffsetableObjects;
}

// The coordinates must fall in the sector used for registering, or the object stays in its old
// list.
void InitialOffsetUpdater::UnregisterObjectInSector(float x, float z, Ref<Offsetable> offsetable) {
    if (const auto found = m_HashedPositionToOffset.find(HashAt(x, z)); found != m_HashedPositionToOffset.end()) {
        std::erase(found->second, offsetable);
        --OffsetableObjects;
    }
}

void InitialOffsetUpdater::Validate(Validation& validation) {
    if (!(SectorDivision > 0))
        validation.Error("SectorDivision must be above 0.");
}

// With a SectorDivision of 0.1, x = 25 and z = -37 give sectors 2 and -3, so the key 19997. Keys
// stay distinct while sectorZ is within 4999 of zero.
int InitialOffsetUpdater::HashAt(float x, float z) const {
    return GetPositionHashForSector(GetSectorForWorldCoord(x), GetSectorForWorldCoord(z));
}

} // namespace game
