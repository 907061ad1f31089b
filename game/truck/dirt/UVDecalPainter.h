// Paints dirt on the truck. Not built yet: none is painted, so there is nothing to wash off.
#pragma once

namespace game {

class UVDecalPainter {
public:
    static void RequestClear() {}
};

} // namespace game
