// A mark by the road. Of each group, the one nearest to the place that RoadPreview shows raises its event.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class FastToolkitInvoker final : public Component {
    DESCRIBED(FastToolkitInvoker)

    std::string GroupName = "FogControl";
    bool OnlyInvokeWhenReached = true;
    WiredEvent<> OnClosestFromGroup;
};

} // namespace game
