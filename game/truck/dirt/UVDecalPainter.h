// Paints dirt on the truck. None is painted yet, so there is nothing to wash off.
#pragma once

namespace game {

class UVDecalPainter {
public:
    static void RequestClear() {}
};

} // namespace game
