// The journal's views: four categories that the player pages through, and two additional ones that only points open.
#pragma once

#include "game/Game.h"

namespace game {

enum class UIJournalViewType { NotDefined = -1, System, Missions, Map, Collectibles, Commission = 10, MissionSummary };
DESCRIBE_ENUM(UIJournalViewType, NotDefined, System, Missions, Map, Collectibles, Commission, MissionSummary)

} // namespace game
