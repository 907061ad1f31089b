// The console's commands for cargo, wallet and garage.
#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/showcase/DemoAndDebug.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"

namespace game {

namespace {

constexpr std::string_view k_NoScrap = "[CHEAT] AddScrap: count must be > 0.";

// These two complain when there is none.
Ref<PackingViewManager> Packing(std::string_view command) {
    // The warning carries the command's name, and the caller gets the null instance back, so it
    // only has to test the result.
    if (!PackingViewManager::ActiveInstance())
        Log::Warning("[CHEAT] {}: PackingViewManager not available in this scene.", command);
    return PackingViewManager::ActiveInstance();
}

Ref<PlayerSetup> Wallet() {
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    if (!setup)
        Log::Warning("[CHEAT] AddCash: PlayerCar/Setup not available.");
    return setup;
}

} // namespace

CONSOLE_COMMAND("Pack", "", "Show the packing view") {
    // The flag is all that sets Pack apart from Autopack, which passes true.
    if (const auto packing = Packing("Pack"))
        packing->ShowPackingView(false);
}

CONSOLE_COMMAND("Autopack", "", "Use autopacking") {
    if (const auto packing = Packing("Autopack"))
        packing->ShowPackingView(true);
}

CONSOLE_COMMAND("Garage", "", "Show the garage view") {
    if (const auto view = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView))
        view->OpenGarage();
    else
        Log::Warning("[CHEAT] Garage: garage view not available.");
}

CONSOLE_COMMAND("AddCash", "AMOUNT", "Adds the given amount of cash to the player's wallet") {
    if (const auto wallet = Wallet()) {
        wallet->GainMoney(line.Integer(0));
        // The balance is read after the gain, so it shows the new total.
        Log::Info("[CHEAT] AddCash {0}. Balance: {1}", line.Integer(0), wallet->MoneyValue());
    }
}

CONSOLE_COMMAND("AddScrap", "COUNT", "Adds N scrap items to the packing view (then shows it)") {
    const int count = line.Integer(0);
    // Checked before the vector below is built: its size is unsigned, and a negative count would
    // turn into a huge one.
    if (count <= 0)
        return Log::Warning(k_NoScrap);
    if (const auto packing = Packing("AddScrap")) {
        // One entry per item: a count of 3 registers the same id three times. This comes before
        // ShowPackingView, so the new items are there when the view opens.
        packing->RegisterPackagesToPackingView(std::vector<std::string>(count, "Scrap_1x1x1"), "SCRAP", false);
        packing->ShowPackingView(false);
        Log::Info("[CHEAT] AddScrap: {0} scrap(s) added to packing view.", count);
    }
}

// Unlike AddScrap this adds to the scrap value of the player's setup and registers no packages.
CONSOLE_COMMAND("AddCurrencyScrap", "AMOUNT", "Adds X Scrap Currency Amount") {
    if (line.Integer(0) <= 0)
        return Log::Warning(k_NoScrap);
    if (const auto wallet = Wallet()) {
        wallet->GainScrap(line.Integer(0));
        Log::Info("[CHEAT] AddScrap {0} scrap(s) added. Balance: {1}", line.Integer(0), wallet->ScrapValue());
    }
}

CONSOLE_COMMAND("Damage", "MIN MAX",
                "Damages every package on the truck by a random amount from the X-Y HP range, e.g. 'Damage 10 30'") {
    // The braces matter: with an initializer list std::minmax returns copies, while the form with
    // two arguments returns references, which would dangle here once the temporaries are gone. The
    // order of the arguments doesn't matter, so 'Damage 30 10' also gives low 10 and high 30.
    const auto [low, high] = std::minmax({line.Integer(0), line.Integer(1)});
    // Only the upper end has to be positive. 'Damage 0 10' is accepted, and a package may then
    // draw 0.
    if (high <= 0)
        return Log::Warning("[CHEAT] Damage: the X-Y range must allow a positive damage value.");
    if (!PlayerCar::ActiveInstance() || !CargoController::PlayerCargo())
        return Log::Warning("[CHEAT] Damage: PlayerCar/PlayerCargo not available in this scene.");
    // A copy of the list, so the loop below stays valid even if damage changes what the cargo
    // holds.
    const std::vector<Ref<PackageIdentifier>> packages = CargoController::PlayerCargo()->CurrentPackages;
    if (packages.empty())
        return Log::Warning("[CHEAT] Damage: no packages on the truck.");
    // Each package draws its own amount. The comparison adds 1 to the upper bound, so 'Damage 10
    // 30' calls Range(10, 31). At the largest int it adds 0 instead, because adding 1 there would
    // overflow. Empty entries are skipped.
    for (const Ref<PackageIdentifier>& package : packages)
        if (package)
            package->ApplyDamage(PhysicsRandom::Range(low, high + (high < std::numeric_limits<int>::max())));
    Log::Info("[CHEAT] Damage: applied {0}-{1} HP damage to {2} package(s).", low, high, packages.size());
}

CONSOLE_COMMAND("PrintCargo", "", "Show generated SourceIds for all packages in game") {
    // Both are dereferenced below, so the command prints nothing of the cargo unless both exist.
    if (!CargoController::PlayerCargo() || !PackingViewManager::ActiveInstance())
        return Log::Warning("[CHEAT] PrintCargo: PlayerCargo not available in this scene.");
    Log::Info("[CARGO]:");
    for (const Ref<PackageIdentifier>& package : CargoController::PlayerCargo()->CurrentPackages)
        if (package)
            Log::Info("[CARGO] PlayerCargo - {} : {}", package->ID(), package->CounterId());
    // These are registered records and not objects in the scene, so they need no null check and
    // tell their source in place of a counter id.
    for (const RegisteredPackage& package : PackingViewManager::ActiveInstance()->RegisteredPackages)
        Log::Info("[CARGO] PackingView - {} : {}", package.ID(), package.Source());
    // Either the entry or its identifier may be null; the conditional folds both cases into one
    // test.
    for (const Ref<DroppedPackageController>& dropped : DroppedPackagesController::GetCargo())
        if (const auto package = dropped ? dropped->PackageIdentifier() : nullptr)
            Log::Info("[CARGO] DroppedPackages - {} : {}", package->ID(), package->CounterId());
}

CONSOLE_COMMAND("AllowNoCargo", "",
                "Toggles a debug bypass that lets mission steps complete even without the required cargo (Story Mode "
                "does this by default)") {
    // Flipped first, so the log tells the new state. Running the command twice brings back the old
    // one.
    DemoAndDebug::AllowNoCargo = !DemoAndDebug::AllowNoCargo;
    Log::Info("[CHEAT] AllowNoCargo: {}", DemoAndDebug::AllowNoCargo ? "ON" : "OFF");
}

} // namespace game
