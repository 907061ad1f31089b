// One row of the achievement table.
#pragma once

#include "game/progression/achievements/StatId.h"

namespace game {

struct AchievementDefinition {
    DESCRIBED(AchievementDefinition)

    std::string Id;
    std::string PlayGamesId; // the platform's name for it; empty: the platform isn't told
    StatId Stat = StatId::Manual;
    int Threshold = 1; // of a statistic that counts
    // Of an event: a mission's or collectible's id, a scene's or medal's name, or the prefix of a set of missions.
    std::string Parameter;
    int BitCount = 1; // of MultiPart
};

} // namespace game
