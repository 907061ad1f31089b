/*
 * Its condition holds in explore mode, and only as long as no replay mask is active.
 */
#include "game/world/story/AfterTheStory.h"

#include "game/progression/ProgressionLogic.h"

namespace game {

DESCRIBE(AfterTheStory) {
    BASE(ProgressionBasedObject);
}

bool AfterTheStory::IsMet(const ProgressionLogic& progression) {
    return progression.IsExploreMode() && !progression.IsReplayMaskActive();
}

} // namespace game
