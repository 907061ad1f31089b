// The packages that lie in the world. Packages have no bodies yet, so none ever does.
#pragma once

#include "game/Game.h"

namespace game {

class DroppedPackageController : public Component {
public:
    std::string PackageSourceMission;
};

class DroppedPackagesController {
public:
    static std::span<const Ref<DroppedPackageController>> GetCargo() { return {}; }
    static void RemoveNotExistingDroppedPackages() {}
    static void RespawnMissingDroppedPackages() {}
    static void ValidateSavedPositionOfDroppedPackages() {}
};

} // namespace game
