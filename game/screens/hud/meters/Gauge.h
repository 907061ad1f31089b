// Shows a share from 0 to 1 with a needle, a filled image and its opposite. Any of them may be absent.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
}

namespace game {

struct Gauge {
    DESCRIBED(Gauge)

    void Show(float share) const;
    // Turns something else to where the needle would stand.
    void Point(Ref<Object> hand, float share) const;
    float FillAt(float share) const { return Lerp(FillMinMax.x, FillMinMax.y, share); }

    Ref<Object> Needle;
    float MinAngle = -90, MaxAngle = 90; // degrees about z
    Ref<Image> Fill, InversedFill;
    Vec2 FillMinMax{0, 1};
};

} // namespace game
