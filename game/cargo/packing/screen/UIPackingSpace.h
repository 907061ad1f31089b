// The room before the first card or after the last, which lets those two reach the middle of the list.
#pragma once

#include "game/Game.h"

namespace game {

class UIPackingSpace final : public Component {
    DESCRIBED(UIPackingSpace)
    enum class SpaceLocation { Top, Bottom };

    void Init() const; // takes its place among its siblings

private:
    SpaceLocation m_SpaceLocation = SpaceLocation::Top;
};
DESCRIBE_ENUM(UIPackingSpace::SpaceLocation, Top, Bottom)

} // namespace game
