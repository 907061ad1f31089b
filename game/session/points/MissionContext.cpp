/*
 * Decides whether one step of a mission can be taken now, and carries out what taking it does to
 * the cargo and to the active mission. The questions compare the offer with the story's state and
 * the packages on the truck. Those about cargo share one matching routine, which pairs wanted
 * kinds with carried packages and lists the rest as missing; receiving cargo starts from the same
 * match. No result is kept between calls, so a match describes the truck only until its cargo
 * changes.
 */
#include "game/session/points/MissionContext.h"

#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"

namespace game {

namespace {

// The pointer is dereferenced unchecked, so the progression logic must exist before a method that
// uses it is called.
ProgressionLogic& Story() {
    return *ContentManager::ProgressionLogic();
}

// Moves the first package of that kind from one list to the other; false if there is none.
bool TakeOne(const std::string& kind, PackageList& from, PackageList& to) {
    const auto package = std::ranges::find(from, kind, &PackageData::PackageId);
    if (package == from.end())
        return false;
    // The entry is copied before it is erased, since erasing invalidates the iterator. As it
    // leaves the source list, one carried package can't satisfy two wanted entries of the same
    // kind.
    to.push_back(*package);
    from.erase(package);
    return true;
}

} // namespace

MissionKeeper& MissionContext::Keeper() const {
    return *Story().GetMission(Config()->MissionId);
}

bool MissionContext::BeginsTheEndgame() const {
    return IsFirstStep() && Config()->ConfirmEndgame && !Keeper().WasEverCompleted();
}

bool MissionContext::ExceedsCapacity() const {
    return IsFirstStep() && Step().GiveCargo && CargoController::CargoExceedsDefaultCapacity(Step().CargoToGive);
}

// A mission doesn't block itself, and neither does one that can be postponed or is being replayed.
bool MissionContext::ActiveMissionBlocksStartingAnother() const {
    const auto active = Story().ActiveMission();
    return IsFirstStep() && active && active->Config() != Config() && !active->Config()->CanBePostponed &&
           !active->IsReplayed();
}

bool MissionContext::LacksCargo() const {
    return (Step().ReceiveCargo && !GetExactPackagesToReceiveOnMissionStep().missingCargo.empty()) ||
           (Step().RequireCargo && !GetExactPackagesToRequireOnMissionStep().missingCargo.empty());
}

bool MissionContext::LacksBossEncounter() const {
    return !IsFirstStep() && Offer().IsLastIncompleteMissionStep() && Config()->BasicGoal.RequireBossEncounter() &&
           !Keeper().Log().BossEncountered();
}

MissionContext::CargoMatch MissionContext::GetExactPackagesToReceiveOnMissionStep() const {
    return GetExactMissionPackagesOnTruck(Step().SpecificCargoToReceive, Step().ReceiveAllCargo);
}

MissionContext::CargoMatch MissionContext::GetExactPackagesToRequireOnMissionStep() const {
    return GetExactMissionPackagesOnTruck(Step().SpecificCargoToRequire, Step().RequireAllCargo);
}

MissionContext::CargoMatch MissionContext::GetExactMissionPackagesOnTruck(const std::vector<std::string>& specificCargo,
                                                                          bool allCargo) const {
    // An empty list of kinds means the same as asking for all cargo: whatever earlier steps gave
    // and haven't taken back.
    std::vector<std::string> wanted =
        allCargo || specificCargo.empty() ? GatherCargoToDeliverFromPriorSteps() : specificCargo;
    std::ranges::sort(wanted);
    const CargoDataHandler* record = GeneralCargoController::CargoData();
    // Only packages that come from this mission count. Without a cargo record the list is empty,
    // and all wanted kinds end up missing.
    PackageList carried = record ? record->GetPackagesOnTruckWithSource(Config()->MissionId) : PackageList();

    CargoMatch match;
    for (const std::string& kind : wanted)
        if (!TakeOne(kind, carried, match.matchingPackages))
            match.missingCargo.push_back(kind);
    return match;
}

// Replays the steps before the offered one to find what should be on the truck by now. If step 0
// gives A, A and B, and step 1 receives A and gives C, then at step 2 the result is A, B, C: one A
// went with step 1.
std::vector<std::string> MissionContext::GatherCargoToDeliverFromPriorSteps() const {
    std::vector<std::string> cargo;
    for (const MissionStep& step : Config()->Steps | std::views::take(Offer().Step)) {
        // A step takes before it gives, or one that does both would lose what it has just given.
        if (step.ReceiveCargo && step.ReceiveAllCargo)
            cargo.clear();
        else if (step.ReceiveCargo)
            for (const std::string& kind : step.SpecificCargoToReceive)
                if (const auto found = std::ranges::find(cargo, kind); found != cargo.end())
                    cargo.erase(found);
        if (step.GiveCargo)
            cargo.insert(cargo.end(), step.CargoToGive.begin(), step.CargoToGive.end());
    }
    return cargo;
}

// It finds the cargo through the active mission, which PrepareMissionStart may abort, so it has to
// run before that.
void MissionContext::UnloadActiveMission() const {
    if (IsFirstStep() && Story().ActiveMission())
        GeneralCargoController::TryUnpackSelectedPackages(Story().ActiveMission()->Config()->MissionId);
}

// Lost packages join the match first, so their lowered health is set before the quality is logged.
// Unpacking comes last, when both have been recorded.
void MissionContext::ReceiveCargo() const {
    CargoMatch match = GetExactPackagesToReceiveOnMissionStep();
    AppendDroppedPackagesToReceive(match);
    Keeper().Log().UpdatePackagesQuality(*Config());
    GeneralCargoController::TryUnpackSelectedPackages(match.matchingPackages);
}

// Where cargo is optional, what was lost on the way must not stay in the world. It counts as barely good enough and as
// fallen off, or whoever leaves it lying would earn the medals for bringing all of it unharmed.
void MissionContext::AppendDroppedPackagesToReceive(CargoMatch& match) const {
    PackageList dropped = GeneralCargoController::GetAllDroppedPackages();
    std::erase_if(dropped, [&](const auto& package) { return package->PackageSource != Config()->MissionId; });
    // The handicap is reported once for each missing package, whether or not it is then found in
    // the world. A package that is found joins the matches, but its kind stays in the missing
    // list.
    for (const std::string& kind : match.missingCargo) {
        Keeper().OnMissionHandicapEncountered(MissionHandicapType::PerfectPackingFailed);
        if (!TakeOne(kind, dropped, match.matchingPackages))
            continue;
        int& health = match.matchingPackages.back()->Health;
        // Health is only ever lowered here. If the required percentage comes to 60 points, a
        // package with 90 drops to 60, while one with 40 keeps its 40.
        health = std::min(health, PackagesDatabase::GetPackage(kind)->HitPointsAt(Config()->RequireCargoPercent));
    }
    Keeper().Log().UpdateCargoPercent(Config()->MissionId);
}

void MissionContext::PrepareMissionStart() const {
    if (!IsFirstStep())
        return;
    // The mission that is being started is not aborted if it is already the active one.
    if (const auto active = Story().ActiveMission(); active && active->Config() != Config())
        Story().AbortMission(active->Config());
    if (Keeper().IsProgressionComplete() && Config()->AlwaysRepeatable)
        Story().RestartCompletedMission(Config());
}

} // namespace game
