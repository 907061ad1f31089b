// The scene's register of offsetable objects, by square sectors of the ground.
#pragma once

#include "game/Game.h"

#include <unordered_map>

namespace game {

class Offsetable;

class InitialOffsetUpdater final : public Component {
    DESCRIBED(InitialOffsetUpdater)

    static Ref<InitialOffsetUpdater> ActiveInstance() { return s_ActiveInstance; }

    // Towards zero, so the sector around 0 is twice as wide.
    int GetSectorForWorldCoord(float x) const { return int(x * SectorDivision); }
    static int GetPositionHashForSector(int sectorX, int sectorZ) { return sectorZ + sectorX * 10000; }
    std::span<const Ref<Offsetable>> GetObjectsInSector(int sectorX, int sectorZ) const;
    int SectorsLists() const { return int(m_HashedPositionToOffset.size()); }

    void RegisterObjectInSector(float x, float z, Ref<Offsetable> offsetable);
    void UnregisterObjectInSector(float x, float z, Ref<Offsetable> offsetable);

    float SectorDivision = 1; // sectors a metre
    int OffsetableObjects = 0;

private:
    int ExecutionOrder() const override { return -500; }
    void OnCreate() override { s_ActiveInstance = this; }
    void Validate(Validation& validation) override;

    int HashAt(float x, float z) const;

    std::unordered_map<int, std::vector<Ref<Offsetable>>> m_HashedPositionToOffset;

    static inline Ref<InitialOffsetUpdater> s_ActiveInstance;
};

} // namespace game
