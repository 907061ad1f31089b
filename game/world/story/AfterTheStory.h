// Switches what the story's end has changed: in explore mode, but not while a job of the story is driven again there.
#pragma once

#include "game/world/story/ProgressionBasedObject.h"

namespace game {

class AfterTheStory final : public ProgressionBasedObject {
    DESCRIBED(AfterTheStory)

private:
    bool IsMet(const ProgressionLogic& progression) override;
};

} // namespace game
