// The packages that lie in the world. Not built yet: packages have no bodies, so none ever does.
#pragma once

#include "game/foundation/kinds/PositionWithRotation.h"

namespace game {

class PackageIdentifier;

class DroppedPackageController : public Component {
public:
    std::string PackageSourceMission;
};

class DroppedPackagesController {
public:
    // A dropped package that is the truck's again, and its way back onto the bed.
    struct Return {
        Ref<PackageIdentifier> package;
        std::vector<PositionWithRotation> path;
    };

    static void GetPackagesAbleToReturnToTrunk(std::vector<Ref<DroppedPackageController>>& result) { result.clear(); }
    static std::optional<Return> TryReturnToTrunk(Ref<DroppedPackageController> dropped) { return std::nullopt; }
    static std::span<const Ref<DroppedPackageController>> GetCargo() { return {}; }
    static void RemoveNotExistingDroppedPackages() {}
    static void RespawnMissingDroppedPackages() {}
    static void ValidateSavedPositionOfDroppedPackages() {}
};

} // namespace game
