/*
 * Moves its object to the first or last place among its siblings, as its field says.
 */
#include "game/cargo/packing/screen/UIPackingSpace.h"

namespace game {

DESCRIBE(UIPackingSpace) {
    BASE(Component);
    FIELD(m_SpaceLocation);
}

void UIPackingSpace::Init() const {
    if (m_SpaceLocation == SpaceLocation::Top)
        GetObject().SetSiblingIndex(0);
    else
        GetObject().SetAsLastSibling();
}

} // namespace game
