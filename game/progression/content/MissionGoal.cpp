/*
 * Describes a mission goal and brings its cargo demand into line with its type.
 */
#include "game/progression/content/MissionGoal.h"

namespace game {

DESCRIBE(MissionGoal) {
    FIELD(Type);
    FIELD(RequireCargoPercent);
    FIELD(TimeLimit);
    FIELD(DistanceLimit);
}

void MissionGoal::ValidateAuthored() {
    // A perfect-cargo goal authored with 80 becomes 100; other types keep their number.
    if (RequirePerfectDriving())
        RequireCargoPercent = 100;
}

} // namespace game
