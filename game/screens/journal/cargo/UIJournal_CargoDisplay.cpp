/*
 * Fills the journal's cargo slots with a mission's packages or with what is on the truck, and
 * writes the lines for volume and damage. LoggedPackages builds a list from the mission's config
 * and log; for a running mission, live records then replace its health and flags. The truck's
 * current cargo comes from live records alone. Every list ends in Fill, which gives each slot a
 * package or an empty one and returns the volume that the callers compare with the truck's
 * capacity.
 */
#include "game/screens/journal/cargo/UIJournal_CargoDisplay.h"

#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/localisation/TranslatedText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(UIJournal_CargoDisplay) {
    BASE(Component);
    FIELD(m_Slots);
    FIELD(m_CargoVolumeText);
    FIELD(m_CargoAllowedDamageText);
    FIELD(m_AllowedDamageKey);
    FIELD(m_DamageKey);
    FIELD(m_VolumeKey);
}

namespace {

using enum UIJournal_CargoViewTriggerType;
using Package = UIJournal_CargoElement::Package;

// In the order in which its steps hand them out, each with the health that its log has for it.
std::vector<Package> LoggedPackages(const MissionKeeper& keeper, UIJournal_CargoViewTriggerType viewType) {
    const MissionConfig& mission = *keeper.Config();
    const size_t initialCount = mission.GetInitialPackagesIdFromThisMission().size();
    // The log of a run that was given up says nothing of the new packages that the next one gets.
    const bool isNew = viewType == Commission || keeper.State() <= MissionKeeperState::RevealedInJournal;
    std::vector<Package> packages;
    for (const std::string& id : mission.GetAllPackagesIdFromThisMission()) {
        const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(id);
        // The size so far is the place of the package being added, and the log is asked by that
        // place: the third package has number 2.
        const int quality = isNew ? 100 : keeper.Log().GetPackageQualityPercent(int(packages.size()));
        // Initial cargo is told by place, which relies on the initial packages coming first. With
        // two of them, places 0 and 1 are initial and place 2 is handed out later.
        packages.push_back({.viewType = viewType,
                            .kind = kind,
                            .health = kind->HitPointsAt(quality),
                            .isNotIncludedInInitialCargo = packages.size() >= initialCount,
                            .alreadyDelivered = viewType == MissionSummary,
                            .forceDelayed = mission.ForceAllPackagesDelayed});
    }
    return packages;
}

void Write(Ref<TranslatedText> line, const std::string& key, std::string figures) {
    // A display may do without either line.
    if (!line)
        return;
    line->ExtraSuffix = std::move(figures);
    line->UpdateKeys(key);
}

} // namespace

void UIJournal_CargoDisplay::GenerateCargo(const std::string& missionId, bool arePackagesInstantiated,
                                           bool isCommission) {
    // Live records are used only if the packages exist in the world and the mission has begun;
    // otherwise config and log must do. For an unknown mission the slots keep what they showed.
    const Ref<MissionKeeper> keeper = ContentManager::ProgressionLogic()->GetMission(missionId);
    if (keeper && arePackagesInstantiated && keeper->HasBegun())
        GenerateRunningMission(*keeper);
    else if (keeper)
        GenerateOtherMission(*keeper, isCommission);
}

void UIJournal_CargoDisplay::GenerateCargo(const MissionKeeper& missionKeeper) {
    Packages packages = LoggedPackages(missionKeeper, MissionSummary);
    for (Package& package : packages) // the summary also lists missions that are still to come
        package.alreadyDelivered = missionKeeper.WasEverCompleted();
    Fill(packages);
    ShowDamage(missionKeeper.Log().DeliveredCargoPercent(), missionKeeper);
}

void UIJournal_CargoDisplay::GenerateRunningMission(const MissionKeeper& keeper) {
    const std::vector<std::string> initial = keeper.Config()->GetInitialPackagesIdFromThisMission();
    const PackageList records = GeneralCargoController::GetPackagesForMission(keeper.Config()->MissionId);
    // A copy from which each matched record is struck off, so that two packages of the same kind
    // do not both take the same record. With two of a kind in the mission and one record left, the
    // first gets it and the second becomes virtual, with health 0 and no share in the volume.
    PackageList unpaired = records;
    Packages packages = LoggedPackages(keeper, CurrentMission);
    for (Package& package : packages) {
        const std::string& id = package.kind->PackageId;
        if (const auto record = std::ranges::find(unpaired, id, &PackageData::PackageId); record != unpaired.end()) {
            package.data = record->get();
            unpaired.erase(record);
        }
        package.isVirtual = !package.data;
        package.health = package.data ? package.data->Health : 0;
        package.alreadyPicked = package.data && package.data->State == PackageState::OnTruck;
        package.isNotIncludedInInitialCargo = std::ranges::count(initial, id) == 0;
        package.alreadyDelivered = !package.isNotIncludedInInitialCargo && !package.alreadyPicked;
    }
    Fill(packages);
    ShowDamage(keeper.Log().CurrentCargoPercent(), keeper);
}

void UIJournal_CargoDisplay::GenerateOtherMission(const MissionKeeper& keeper, bool isCommission) {
    const int volume = Fill(LoggedPackages(keeper, isCommission ? Commission : CompletedMission));
    // The config holds what must arrive, the line tells what may be lost: 70 required is written
    // as 30%.
    Write(m_CargoAllowedDamageText, m_AllowedDamageKey, Format(" {}%", 100 - keeper.Config()->RequireCargoPercent));
    // Measured against the truck's whole capacity, not against what is free at the moment.
    if (volume > CargoController::PlayerCargo()->TotalSlots()) {
        Log::Warning("Not enough space for Cargo!");
        TutorialManager::UnlockTutorial("TUTORIAL_PACKING_MARKFORDROP");
    }
}

void UIJournal_CargoDisplay::GenerateCurrentCargo() {
    const PackageList records = GeneralCargoController::GetPackagesOnTruck();
    Packages packages;
    for (const auto& record : records)
        packages.push_back(
            {.kind = PackagesDatabase::GetPackage(record->PackageId), .health = record->Health, .data = record.get()});
    // Fill has to run first, as the free cells are the capacity less the volume it returns.
    const int freeCells = CargoController::PlayerCargo()->TotalSlots() - Fill(packages);
    for (int index = 0; const Ref<Object> slot : m_Slots->Children()) {
        // Slots stay on up to the larger of the two numbers. With a capacity of 10 and two
        // packages of volume 6 there are 4 free cells, so four slots show, the first two of them
        // filled.
        slot->SetActive(index < int(packages.size()) || index < freeCells);
        ++index;
    }
}

int UIJournal_CargoDisplay::Fill(const Packages& packages) {
    for (size_t index = 0; const Ref<Object> slot : m_Slots->Children()) {
        // Slots past the end of the list get a default Package, which replaces what an earlier
        // call left there. Packages beyond the last slot are not drawn, yet still count in the
        // volume below.
        slot->Get<UIJournal_CargoElement>()->Init(index < packages.size() ? packages[index] : Package());
        ++index;
    }
    int volume = 0;
    for (const Package& package : packages)
        if (package.kind && !package.isVirtual)
            volume += package.kind->TotalSlots();
    Write(m_CargoVolumeText, m_VolumeKey, Format(" {}", volume));
    return volume;
}

// Turns what is left into what is lost, beside the loss allowed: 85 left with 70 required is
// written as 15/30%.
void UIJournal_CargoDisplay::ShowDamage(int percentLeft, const MissionKeeper& keeper) {
    Write(m_CargoAllowedDamageText, m_DamageKey,
          Format(" {}/{}%", 100 - percentLeft, 100 - keeper.Config()->RequireCargoPercent));
}

} // namespace game
