// The statistics and events that achievements watch. The numbers are saved.
#pragma once

#include "game/Game.h"

namespace game {

// Achievement text stores these numbers as the first field of a stat section, so changing one
// would attach saved values to another stat. They have a gap at 20: don't derive a number from an
// entry's position or count.
enum class StatId {
    Manual = 0,
    DistanceDrivenMeters = 1,
    CompletedMissionsCount = 2,
    FoundCollectiblesCount = 3,
    MissionCompleted = 4,
    CollectibleFound = 5,
    MultiPart = 6,
    SceneEntered = 7,
    SheepHerdsScattered = 8,
    HornUsedCount = 9,
    StickyCargoUsedCount = 10,
    MedalEarned = 11,
    ScrapEarned = 12,
    MaxSpeedKmh = 13,
    AllMedalsEarned = 14,
    CoinsEarned = 15,
    MaxBoostUsesInMission = 16,
    BoostUsesInActiveMission = 17,
    CompletedSideMissionsCount = 18,
    FencesDestroyedCount = 19,
    MissionSetCompleted = 21,
};
// Keep this list in step with the enum when an entry is added.
DESCRIBE_ENUM(StatId, Manual, DistanceDrivenMeters, CompletedMissionsCount, FoundCollectiblesCount, MissionCompleted,
              CollectibleFound, MultiPart, SceneEntered, SheepHerdsScattered, HornUsedCount, StickyCargoUsedCount,
              MedalEarned, ScrapEarned, MaxSpeedKmh, AllMedalsEarned, CoinsEarned, MaxBoostUsesInMission,
              BoostUsesInActiveMission, CompletedSideMissionsCount, FencesDestroyedCount, MissionSetCompleted)

// The others count, and unlock at a threshold.
constexpr bool IsEventStat(StatId stat) {
    using enum StatId;
    // A new event must be added here, or it is taken for a counter with a threshold.
    // MissionCompleted is an event, for example, while CompletedMissionsCount is a counter.
    return stat == Manual || stat == MissionCompleted || stat == CollectibleFound || stat == MultiPart ||
           stat == SceneEntered || stat == MedalEarned || stat == AllMedalsEarned || stat == MissionSetCompleted;
}

} // namespace game
