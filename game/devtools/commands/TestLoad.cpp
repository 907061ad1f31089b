/*
 * Turns console words into packages and puts them on the truck's bed or into the packing screen,
 * marked both times with PackingViewManager::OverrideSource, by which Pack also finds the test
 * load it has to remove.
 */
#include "game/devtools/commands/TestLoad.h"

#include "engine/console/Console.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

namespace {

// Reads the words in pairs of count and kind, so "2 Crate 1 Barrel" gives Crate, Crate, Barrel.
// Counts are clamped to 0..100, so a negative one adds nothing.
std::vector<std::string> KindsIn(const CommandLine& line) {
    std::vector<std::string> kinds;
    for (int word = 0; word < int(line.Count()); word += 2)
        kinds.insert(kinds.end(), size_t(Clamp(line.Integer(word), 0, 100)), line.Text(word + 1));
    return kinds;
}

CONSOLE_COMMAND("TestLoad", "[COUNT] [KIND]...", "Packs these packages on the bed, in place of the test load before.") {
    if (!CargoController::PlayerCargo())
        throw CommandError("there is no truck in this scene");
    TestLoad::Pack(KindsIn(line));
}

CONSOLE_COMMAND("TestPacking", "[COUNT] [KIND]...", "Opens the packing screen, with these packages as a job's.") {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    if (!packing)
        throw CommandError("there is no packing in this scene");
    packing->MissionCargoSessionId = PackingViewManager::OverrideSource;
    packing->RegisterPackagesToPackingView(KindsIn(line), packing->MissionCargoSessionId, true);
    packing->ShowPackingView(false);
}

} // namespace

void TestLoad::Pack(std::span<const std::string> kinds) {
    const std::string source(PackingViewManager::OverrideSource);
    // Comes before the gathering, or the old test load would be packed again along with the new
    // one.
    GeneralCargoController::TryUnpackSelectedPackages(source);
    auto packages = PackingOperations::GatherNewAndAllPackages();
    // One id is generated and the others count up from it: if it is 57, three packages get 57, 58
    // and 59.
    for (int counter = PackagesIdGenerator::GenerateIdForPackage(); const std::string& kind : kinds) {
        if (!PackagesDatabase::GetPackage(kind))
            throw CommandError(Format("there is no package \"{}\"", kind));
        packages.push_back({{kind, source, counter++}, nullptr});
    }
    // The whole list has to fit; otherwise nothing is applied.
    const std::optional<PackageList> load = AutoPacker::PerformAutopacking(packages);
    if (!load)
        throw CommandError("that doesn't fit on the bed");
    GeneralCargoController::ApplyCargoFromPacking(*load);
}

} // namespace game
