/*
 * Lists what the points of interest offer, and takes an offer by running the point's chain with
 * its screens replaced by immediate answers. The lists and Take read the same point states from
 * the progression logic; for a scene other than the current one, InitializePerScene has to come
 * before that. Take turns down what RefusalOf objects to, remembers the mission for LastMission,
 * and hands the state to a SilentChain, which loads cargo, pays rewards and saves in place of the
 * screens.
 */
#include "game/devtools/drivers/StoryWalker.h"

#include "engine/console/Console.h"
#include "engine/scene/Scenes.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/progression/ContentManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/POIChain.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(StoryWalker) {
    OPERATION(Offers);
    OPERATION(OffersWithoutLore);
    OPERATION(LastMission);
}

CONSOLE_COMMAND("Story.Offers", "", "Prints what each point of interest offers.") {
    Log::Info("Offers: {}", StoryWalker::Offers());
}

CONSOLE_COMMAND("Story.Take", "POINT...",
                "Takes each point's offer without its screens, saves, and prints the offers.") {
    // Take throws on a point that it can't take, which ends the command there; the points before
    // it have been dealt with by then.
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

// What the packer finds no room for rides along all the same.
void LoadCargo(const std::string& missionId, std::span<const std::string> kinds) {
    std::vector<PackingOperations::SessionPackage> packages = PackingOperations::GatherNewAndAllPackages();
    // The generator is asked once and the loop counts on from its id, so that each new package
    // gets an id of its own.
    for (int counterId = PackagesIdGenerator::GenerateIdForPackage(); const std::string& kind : kinds)
        packages.push_back({RegisteredPackage(kind, missionId, counterId++), nullptr});

    PackageList surplus;
    std::optional<PackageList> load;
    // Each time the packer fails, the last package moves to the surplus and the rest is tried
    // again. The step's new cargo was added at the end, so it is the first to be left out. The
    // loop relies on the packer to succeed with an empty list at the latest.
    for (; !(load = AutoPacker::PerformAutopacking(packages)); packages.pop_back()) {
        const PackageItemContent nowhere(nullptr, nullptr, PackageData::UnknownBaseLocation);
        PackingOperations::PrepareItemForRealCarUsage(surplus, nowhere, packages.back().identity);
        surplus.back()->SkipRestorePosition = true;
    }
    // The surplus was filled from the back, so it is added in reverse to restore the order. If
    // only three of five packages fit, it holds the fifth and the fourth, and the load ends with
    // the fourth and the fifth.
    load->insert(load->end(), surplus.rbegin(), surplus.rend());
    GeneralCargoController::ApplyCargoFromPacking(*load);
}

// A point's own chain, without its screens.
class SilentChain final : public POIChain {
public:
    SilentChain(std::string scene, std::string point, bool saves)
        : m_Scene(std::move(scene)), m_Point(std::move(point)), m_Saves(saves) {}

    Routine Take(const POIState& state) {
        // A mission step goes before a dialog, and a dialog before lore, so one call takes one
        // offer. Lore is the unchecked last case; StoryWalker::Take has already turned away points
        // that are neither important nor have lore.
        return state.MissionStep() ? TakeMissionStep(MissionContext(state.MissionStep()), {})
               : state.Dialog()    ? TakeDialog(state.Dialog())
                                   : TakeLoreDialog(state.LoreDialog());
    }

private:
    // Loads the cargo that the step hands out and answers at once, so the chain never waits for a
    // packing screen.
    Answer<bool> Pack(const MissionContext& mission) override {
        LoadCargo(mission.Config()->MissionId, mission.Step().CargoToGive);
        return true;
    }
    Answer<bool> ShowSummary(Ref<MissionConfig> mission) override {
        // The reward is paid right here; without an active loadout no money is paid.
        if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup()) // none on the title
            loadout->GainMoney(mission->MissionReward);
        return true;
    }
    void SaveProgressInPOINow() override {
        // TakeWithoutSaving gets here as well, with m_Saves false, and leaves the saved game as it
        // was.
        if (m_Saves)
            GameProgressController::SaveGame(m_Scene, m_Point);
    }

    std::string m_Scene, m_Point;
    bool m_Saves;
};

} // namespace

// Looking at another scene's points would take the states away from those that stand in this one.
std::vector<std::string> StoryWalker::ScenesInReach() {
    const std::vector<std::string> all = ContentManager::GetAllSceneNames();
    // A current scene that isn't among the content's scenes, such as the title, puts all of them
    // in reach.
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
        // The current scene's states are used as they stand. Another scene is set up first and
        // read in the same pass, before the next one is set up.
        if (scene != Scenes::CurrentName())
            Story().InitializePerScene(scene);
        for (const auto& [id, state] : Story().POIStates()) {
            // The three tests are independent: a point with a step, a dialog and lore gives three
            // entries, or two without lore.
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

void StoryWalker::Take(const std::string& pointId, bool saves) {
    const Ref<SceneConfig> config = ContentManager::FindSceneConfigWithPoi(pointId);
    const std::string scene = config ? ContentManager::GetSceneName(config) : "";
    // While a content scene is being played, only its own points pass this test, so the
    // InitializePerScene below can't disturb the states in use.
    if (std::ranges::count(ScenesInReach(), scene) == 0)
        throw CommandError(Format("there is no point \"{}\" in reach", pointId));
    if (scene != Scenes::CurrentName())
        Story().InitializePerScene(scene);

    const POIState& state = **Story().POIStates().Find(pointId);
    if (!state.IsImportant() && !state.LoreDialog())
        throw CommandError(Format("\"{}\" has nothing of the story to offer", pointId));
    // Only mission steps can be refused; dialogs and lore go straight to the chain. A refused step
    // leaves s_LastMissionId as it was, and so does a dialog.
    if (const auto step = state.MissionStep()) {
        if (const std::string refusal = RefusalOf(MissionContext(step)); !refusal.empty())
            throw CommandError(Format("step {} of {} is refused: {}", step->Step, step->Mission->MissionId, refusal));
        s_LastMissionId = step->Mission->MissionId;
    }
    SilentChain chain(scene, pointId, saves);
    Routines::Start(*ContentManager::ActiveInstance(), chain.Take(state));
}

// Gives the first reason that applies: with both cargo and the boss encounter lacking, only the
// cargo is named.
std::string StoryWalker::RefusalOf(const MissionContext& mission) {
    if (mission.ActiveMissionBlocksStartingAnother())
        return "the running mission can't be postponed";
    if (mission.LacksCargo())
        return "cargo is missing";
    return mission.LacksBossEncounter() ? "nobody has given chase yet" : "";
}

Ref<MissionKeeper> StoryWalker::LastMission() {
    return Story().GetMission(s_LastMissionId);
}

void StoryWalker::DamageCargo(int health) {
    const Ref<MissionKeeper> run = Story().ActiveMission();
    if (!run)
        throw CommandError("no mission is running");
    // Packages of an unknown kind or with a negative DamageResistance are passed over. The health
    // is a new value and not a loss: 30 asks for 30 on each package, whatever it had before.
    for (const auto& package : GeneralCargoController::GetPackagesForMission(run->Config()->MissionId))
        if (const auto kind = PackagesDatabase::GetPackage(package->PackageId); kind && kind->DamageResistance >= 0)
            GeneralCargoController::UpdatePackage(*package, {.Health = health});
    run->Log().UpdateCargoPercent(run->Config()->MissionId); // as the next frame at the wheel does
}

} // namespace game
