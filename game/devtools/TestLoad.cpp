/*
 * Puts a chosen set of packages on the bed through the same packing as other cargo. Packages from
 * this source are unpacked first, the wanted kinds are added to those gathered, and the whole list
 * is packed and applied.
 */
#include "game/devtools/TestLoad.h"

#include "engine/console/Console.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

CONSOLE_COMMAND("TestLoad", "[COUNT] [KIND]...", "Packs these packages on the bed, in place of the test load before.") {
    if (!CargoController::PlayerCargo())
        throw CommandError("there is no truck in this scene");
    std::vector<std::string> kinds;
    // Words come in pairs, so "2 Box 3 Crate" gives five entries; each count is held between 0 and
    // 100.
    for (int word = 0; word < int(line.Count()); word += 2)
        kinds.insert(kinds.end(), size_t(Clamp(line.Integer(word), 0, 100)), line.Text(word + 1));
    TestLoad::Pack(kinds);
}

void TestLoad::Pack(std::span<const std::string> kinds) {
    const std::string source(PackingViewManager::OverrideSource);
    GeneralCargoController::TryUnpackSelectedPackages(source);
    auto packages = PackingOperations::GatherNewAndAllPackages();
    // Takes one generated id and counts on from it, so the packages of this load differ from each
    // other.
    for (int counter = PackagesIdGenerator::GenerateIdForPackage(); const std::string& kind : kinds) {
        if (!PackagesDatabase::GetPackage(kind))
            throw CommandError(Format("there is no package \"{}\"", kind));
        packages.push_back({{kind, source, counter++}, nullptr});
    }
    // Old and new packages are packed together, and nothing is applied unless this gives a layout.
    const std::optional<PackageList> load = AutoPacker::PerformAutopacking(packages);
    if (!load)
        throw CommandError("that doesn't fit on the bed");
    GeneralCargoController::ApplyCargoFromPacking(*load);
}

} // namespace game
