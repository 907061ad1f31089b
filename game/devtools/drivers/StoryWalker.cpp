#include "game/devtools/drivers/StoryWalker.h"

#include "engine/console/Console.h"
#include "engine/scene/Scenes.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/cargo/packing/PackingOperations.h"
#include "game/progression/ContentManager.h"
#include "game/session/GameProgressController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(StoryWalker) {
    OPERATION(Offers);
    OPERATION(OffersWithoutLore);
    OPERATION(LastMission);
}

STARTUP_HOOK(Registration, StoryWalker::ResetStatics);

CONSOLE_COMMAND("Story.Offers", "", "Prints what each point of interest offers.") {
    Log::Info("Offers: {}", StoryWalker::Offers());
}

CONSOLE_COMMAND("Story.Take", "POINT...",
                "Takes each point's offer without its screens, saves, and prints the offers.") {
    for (const std::string& point : line.From(0)) {
        StoryWalker::Take(point);
        Log::Info("Offers after {}: {}", point, StoryWalker::Offers());
    }
}

CONSOLE_COMMAND("Story.Damage", "HEALTH", "Sets the hit points of the running mission's breakable packages.") {
    StoryWalker::DamageCargo(line.Integer(0));
}

namespace {

ProgressionLogic& Story() {
    return *ContentManager::ProgressionLogic();
}

void UnlockCarParts(const std::vector<std::string>& parts) {
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup()) // none on the title
        for (const std::string& part : parts)
            loadout->UnlockCarPart(part, false);
}

// The grid counts only items that have an object; any will do.
Ref<Object> PlacedMark() {
    return &ContentManager::ActiveInstance()->GetObject();
}

// What finds no cell rides along all the same.
void LoadCargo(const std::string& missionId, std::span<const std::string> kinds) {
    std::vector<PackageItemContent> bed;
    for (const auto& package : GeneralCargoController::GetPackagesOnTruck())
        if (const auto kind = PackagesDatabase::GetPackage(package->PackageId); kind && !package->SkipRestorePosition)
            bed.emplace_back(kind, PlacedMark(), package->BaseLocation, package->BaseRotation);

    const std::vector<PackageItemContent> packed = StoryWalker::Pack(bed, kinds);
    for (const PackageItemContent& item : packed | std::views::drop(bed.size())) {
        PackageList added;
        PackingOperations::PrepareItemForRealCarUsage(
            added, PackageItemContent(item.Info, nullptr, item.InstantiatedCargoPos, item.InstantiatedCargoRotation),
            RegisteredPackage(item.Info->PackageId, missionId, PackagesIdGenerator::GenerateIdForPackage()));
        added[0]->SkipRestorePosition = !item.InstantiatedObject;
        GeneralCargoController::ApplyCargoFromPacking(added);
    }
}

} // namespace

std::vector<PackageItemContent> StoryWalker::Pack(std::vector<PackageItemContent> bed,
                                                  std::span<const std::string> kinds) {
    std::vector<Ref<PackageInfo>> waiting;
    std::ranges::transform(kinds, std::back_inserter(waiting), PackagesDatabase::GetPackage);
    std::ranges::stable_sort(waiting, std::greater(), [](Ref<PackageInfo> kind) { return kind->TotalSlots(); });
    for (const auto& kind : waiting) {
        if (const auto place =
                CargoController::FindPositionsForNewPackage(*kind, bed, PackingOperations::AllPossibleRotations))
            bed.emplace_back(kind, PlacedMark(), place->cargoPos, place->cargoRot);
        else
            bed.emplace_back(kind, nullptr, PackageData::UnknownBaseLocation);
    }
    return bed;
}

// Looking at another scene's points would take the states away from those that stand in this one.
std::vector<std::string> StoryWalker::ScenesInReach() {
    const std::vector<std::string> all = ContentManager::GetAllSceneNames();
    return std::ranges::count(all, Scenes::CurrentName()) > 0 ? std::vector{Scenes::CurrentName()} : all;
}

std::string StoryWalker::Offers() {
    return ListOffers(true);
}

std::string StoryWalker::OffersWithoutLore() {
    return ListOffers(false);
}

std::string StoryWalker::ListOffers(bool withLore) {
    std::vector<std::string> offers;
    for (const std::string& scene : ScenesInReach()) {
        if (scene != Scenes::CurrentName())
            Story().InitializePerScene(scene);
        for (const auto& [id, state] : Story().POIStates()) {
            if (const auto step = state->MissionStep())
                offers.push_back(Format("{}: {}/{}", id, step->Mission->MissionId, step->Step));
            if (const auto dialog = state->Dialog())
                offers.push_back(Format("{}: {}", id, dialog->Dialog->DialogId));
            if (const auto lore = state->LoreDialog(); lore && withLore)
                offers.push_back(Format("{}: ({})", id, lore->LoreDialog->DialogId));
        }
    }
    return offers.empty() ? "none" : Join(offers, ", ");
}

void StoryWalker::Take(const std::string& pointId) {
    TakeWithoutSaving(pointId);
    GameProgressController::SaveGame(ContentManager::GetSceneName(ContentManager::FindSceneConfigWithPoi(pointId)),
                                     pointId);
}

void StoryWalker::TakeWithoutSaving(const std::string& pointId) {
    const Ref<SceneConfig> config = ContentManager::FindSceneConfigWithPoi(pointId);
    const std::string scene = config ? ContentManager::GetSceneName(config) : "";
    if (std::ranges::count(ScenesInReach(), scene) == 0)
        throw CommandError(Format("there is no point \"{}\" in reach", pointId));
    if (scene != Scenes::CurrentName())
        Story().InitializePerScene(scene);

    const POIState& state = **Story().POIStates().Find(pointId);
    if (const auto step = state.MissionStep()) {
        TakeStep(MissionContext(step));
    } else if (const auto dialog = state.Dialog()) {
        HandOut(*dialog->Dialog);
        Story().OnDialogPOIPassed(*dialog);
    } else if (const auto lore = state.LoreDialog()) {
        HandOut(*lore->LoreDialog);
        Story().OnLoreDialogPassed(*lore);
    } else {
        throw CommandError(Format("\"{}\" has nothing of the story to offer", pointId));
    }
}

std::string StoryWalker::RefusalOf(const MissionContext& mission) {
    if (mission.ActiveMissionBlocksStartingAnother())
        return "the running mission can't be postponed";
    if (mission.LacksCargoToReceive() || mission.LacksCargoToRequire())
        return "cargo is missing";
    return mission.LacksBossEncounter() ? "nobody has given chase yet" : "";
}

// A point's chain, with what its screens would do in their places.
void StoryWalker::TakeStep(const MissionContext& mission) {
    const std::string& missionId = mission.Config()->MissionId;
    if (const std::string refusal = RefusalOf(mission); !refusal.empty())
        throw CommandError(Format("step {} of {} is refused: {}", mission.Offer().Step, missionId, refusal));
    const MissionStep& step = mission.Step();
    s_LastMissionId = missionId;

    mission.UnloadActiveMission();
    if (step.UnlockCarParts)
        UnlockCarParts(step.CarPartsToUnlock);
    if (step.ReceiveCargo) {
        mission.Keeper().Log().UpdateCargoPercent(missionId); // on the title no frame has looked at it
        mission.ReceiveCargo();
    }
    if (step.GiveCargo)
        LoadCargo(missionId, step.CargoToGive);
    if (step.GiveCollectible && step.CollectibleToGive)
        Story().SetCollectibleFound(step.CollectibleToGive);
    mission.PrepareMissionStart();
    Story().OnMissionPOIPassed(mission.Offer());
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup(); loadout && mission.Keeper().IsProgressionComplete())
        loadout->GainMoney(mission.Config()->MissionReward);
}

void StoryWalker::HandOut(const DialogConfig& dialog) {
    UnlockCarParts(dialog.CarPartsToUnlock);
    for (const auto& collectible : dialog.CollectiblesToGive)
        if (collectible)
            Story().SetCollectibleFound(collectible);
}

Ref<MissionKeeper> StoryWalker::LastMission() {
    return Story().GetMission(s_LastMissionId);
}

void StoryWalker::DamageCargo(int health) {
    if (!Story().ActiveMission())
        throw CommandError("no mission is running");
    for (const auto& package :
         GeneralCargoController::GetPackagesForMission(Story().ActiveMission()->Config()->MissionId))
        if (const auto kind = PackagesDatabase::GetPackage(package->PackageId); kind && kind->DamageResistance >= 0)
            GeneralCargoController::UpdatePackage(*package, {.Health = health});
}

} // namespace game
