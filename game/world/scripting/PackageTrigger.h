// The base of triggers that may ask what the truck carries.
#pragma once

#include "game/Game.h"

namespace game {

class PackageInfo;

class PackageTrigger : public Component {
    DESCRIBED(PackageTrigger)

    Ref<PackageInfo> RequiredPackage;
    bool RequirePackageAbsent = false;
    bool IsKillerForest = false; // only while something is aboard that the forest kills

protected:
    bool PackageConditionsHold() const;
};

} // namespace game
