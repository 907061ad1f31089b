// The platform on which the mobile build runs on a PC, where keys and a mouse stand in for the fingers.
#pragma once

#include "game/Game.h"

namespace game {

class GpgPcPlatform {
public:
    static bool IsGooglePlayGamesOnPC();
    static void ApplyPlatformInputSetup();
};

} // namespace game
