/*
 * Answers one question for derived triggers: does the present cargo meet the conditions set? The
 * forest condition comes first and must hold besides the package one.
 */
#include "game/world/scripting/PackageTrigger.h"

#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageInfo.h"

namespace game {

DESCRIBE(PackageTrigger) {
    BASE(Component);
    FIELD(RequiredPackage);
    FIELD(RequirePackageAbsent);
    FIELD(IsKillerForest);
}

bool PackageTrigger::PackageConditionsHold() const {
    if (IsKillerForest && !GeneralCargoController::TruckHasPackageKilledByForest())
        return false;
    if (!RequiredPackage)
        return true;
    const auto isRequired = [this](const auto& package) { return package->PackageId == RequiredPackage->PackageId; };
    // Comparing with RequirePackageAbsent turns the answer round: package aboard and absence
    // required gives true != true, so false.
    return std::ranges::any_of(GeneralCargoController::GetPackagesOnTruck(), isRequired) != RequirePackageAbsent;
}

} // namespace game
