// One step of a mission as it is taken at a point: what stands in its way, and what it does to cargo and missions.
// It opens no screen.
#pragma once

#include "game/cargo/PackageData.h"
#include "game/progression/points/POIState.h"

namespace game {

class MissionKeeper;

class MissionContext {
public:
    struct CargoMatch {
        PackageList matchingPackages;
        std::vector<std::string> missingCargo; // kinds, one entry for each package
    };

    explicit MissionContext(POIState::Offer<MissionStepPOI> offer) : m_Offer(std::move(offer)) {}

    const MissionStepPOI& Offer() const { return *m_Offer; }
    const MissionStep& Step() const { return m_Offer->MissionStep(); }
    Ref<MissionConfig> Config() const { return m_Offer->Mission; }
    MissionKeeper& Keeper() const;
    bool IsFirstStep() const { return m_Offer->IsMissionActivationStep(); }

    bool BeginsTheEndgame() const; // for the first time
    bool ExceedsCapacity() const;  // of the truck's default bed, with what the first step gives
    bool ActiveMissionBlocksStartingAnother() const;
    bool LacksCargo() const;         // to hand over, or to show
    bool LacksBossEncounter() const; // and the mission would end here
    CargoMatch GetExactPackagesToReceiveOnMissionStep() const;
    CargoMatch GetExactPackagesToRequireOnMissionStep() const;

    // In the order of a chain. The first and the last belong to a mission's first step, and do nothing at another.
    void UnloadActiveMission() const;
    void ReceiveCargo() const;
    void PrepareMissionStart() const;

private:
    CargoMatch GetExactMissionPackagesOnTruck(const std::vector<std::string>& specificCargo, bool allCargo) const;
    std::vector<std::string> GatherCargoToDeliverFromPriorSteps() const;
    void AppendDroppedPackagesToReceive(CargoMatch& match) const;

    POIState::Offer<MissionStepPOI> m_Offer;
};

} // namespace game
