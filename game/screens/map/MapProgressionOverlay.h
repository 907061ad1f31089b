// A piece of the world map that is there only once the story has come so far.
#pragma once

#include "game/progression/content/ConditionalHandler.h"

namespace game {

class MapProgressionOverlay final : public Component {
    DESCRIBED(MapProgressionOverlay)

    void Refresh(Ref<ProgressionLogic> progression);

private:
    ConditionalHandler m_ShowWhen;
};

} // namespace game
