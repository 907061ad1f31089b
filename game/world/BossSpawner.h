// Brings a boss onto the road. Not built yet: there is no boss.
#pragma once

#include "game/Game.h"

namespace game {

class BossSpawner : public Component {
public:
    static bool HasActiveBoss() { return false; }
    static bool WasSpawnBlockedByAmuletWithin(float seconds) { return false; }
    static void DespawnActiveBoss(bool immediate) {}
};

} // namespace game
