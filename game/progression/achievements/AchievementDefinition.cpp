/*
 * Describes the fields of one achievement table row with the DESCRIBE macros.
 */
#include "game/progression/achievements/AchievementDefinition.h"

namespace game {

DESCRIBE(AchievementDefinition) {
    FIELD(Id);
    FIELD(PlayGamesId);
    FIELD(Stat);
    FIELD(Threshold);
    FIELD(Parameter);
    FIELD(BitCount);
}

} // namespace game
