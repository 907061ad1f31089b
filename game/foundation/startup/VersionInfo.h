// The version that players are shown.
#pragma once

#include "game/Game.h"

namespace game {

class VersionInfo : public Asset {
    DESCRIBED(VersionInfo)

    std::string MarketingVersion = "1.0.0";
    int BuildNumber = 1;
};

} // namespace game
