/*
 * Finds the next free number by searching the player's truck, the cargo record and the packing
 * stage, each only if it exists. With 7, 3 and 9 as their highest numbers the result is 10. No
 * counter is stored, so a number can come back once its package is gone from all three.
 */
#include "game/cargo/PackagesIdGenerator.h"

#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

int PackagesIdGenerator::GenerateIdForPackage() {
    int highest = 0;
    if (const Ref<CargoController> truck = CargoController::PlayerCargo())
        for (const Ref<PackageIdentifier>& package : truck->CurrentPackages)
            highest = std::max(highest, package ? package->CounterId() : 0);
    if (const CargoDataHandler* cargo = GeneralCargoController::CargoData())
        for (const auto& package : cargo->Content())
            highest = std::max(highest, package->CounterId());
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance())
        for (const RegisteredPackage& package : packing->RegisteredPackages)
            highest = std::max(highest, package.CounterId());
    return highest + 1;
}

} // namespace game
