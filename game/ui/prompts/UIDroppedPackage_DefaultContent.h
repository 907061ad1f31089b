// The plain marker over something that can't be picked up from where the truck is.
#pragma once

#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace game {

class UIDroppedPackage_DefaultContent final : public UIWorldSpaceViewBase {
    DESCRIBED(UIDroppedPackage_DefaultContent)
};

} // namespace game
