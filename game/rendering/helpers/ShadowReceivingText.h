// Text in the world that shadows fall on. It adds nothing for that: the lit material of a WorldText always takes them.
#pragma once

#include "engine/canvas/WorldText.h"
#include "game/Game.h"

namespace game {

class ShadowReceivingText final : public WorldText {
    DESCRIBED(ShadowReceivingText)
};

} // namespace game
