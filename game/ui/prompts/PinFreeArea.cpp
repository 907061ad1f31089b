/*
 * Pushes a pin's rectangle off the enabled areas of the driving display. Area joins a component's
 * own rectangle with those of its active children. WayOutFor goes through the areas in the order
 * of their enabling and adds up the shifts.
 */
#include "game/ui/prompts/PinFreeArea.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(PinFreeArea) {
    BASE(Component);
}

Rect PinFreeArea::Area() const {
    Rect area = Get<Rectangle>()->CanvasRect();
    for (const Ref<Object> child : GetObject().Children())
        if (const Ref<Rectangle> part = child->IsActive() ? child->Get<Rectangle>() : nullptr) {
            const Rect more = part->CanvasRect();
            area = {glm::min(area.min, more.min), glm::max(area.max, more.max)};
        }
    return area;
}

Vec2 PinFreeArea::WayOutFor(Rect pin) {
    const Rect picture = Canvas::Area();
    Vec2 wayOut(0);
    for (const Ref<PinFreeArea> each : s_Areas) {
        const Rect area = each->Area();
        if (!pin.Overlaps(area))
            continue;
        float shortest = k_Infinity;
        Vec2 way(0);
        // Two shifts are tried on each axis. For an area at x 100 to 300 and a pin at 280 to 320
        // they are -220 and 20, so 20 is preferred if it stays in the picture. If no shift fits,
        // the pin is left where it is.
        for (const int axis : {0, 1})
            for (const float shift : {area.min[axis] - pin.max[axis], area.max[axis] - pin.min[axis]})
                if (pin.min[axis] + shift >= picture.min[axis] && pin.max[axis] + shift <= picture.max[axis] &&
                    std::abs(shift) < shortest) {
                    shortest = std::abs(shift);
                    way = Vec2(0);
                    way[axis] = shift;
                }
        // The next area is tested against the pin as moved so far.
        pin = {pin.min + way, pin.max + way};
        wayOut += way;
    }
    return wayOut;
}

} // namespace game
