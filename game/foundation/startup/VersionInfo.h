// The version that players are shown.
#pragma once

#include "engine/platform/Platform.h"
#include "game/Game.h"

namespace game {

class VersionInfo : public Asset {
    DESCRIBED(VersionInfo)

    std::string MarketingVersion{Platform::Version()};
    int BuildNumber = 1;
};

} // namespace game
