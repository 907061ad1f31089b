// Tiles under the package that is held, which show where it will land.
#pragma once

#include "game/Game.h"

namespace game {

class PackageItemContent;

class LandingMarks final : public Component {
    DESCRIBED(LandingMarks)

    void ShowUnder(const PackageItemContent& item);
    void Hide() const;

private:
    Ref<Object> m_Tile; // a template; its origin is the middle of a cell's floor
};

} // namespace game
