/*
 * Bounds a transformed rectangle by its four corners, growing from an inside-out one so that the
 * first corner sets both ends.
 */
#include "engine/canvas/Rect.h"

namespace engine {

DESCRIBE(Sides) {
    FIELD(left);
    FIELD(right);
    FIELD(top);
    FIELD(bottom);
}

Rect Rect::Transformed(const Mat3& matrix) const {
    Rect bounds{Vec2(k_Infinity), Vec2(-k_Infinity)};
    for (const Vec2& corner : Corners()) {
        bounds.min = glm::min(bounds.min, Transform(matrix, corner));
        bounds.max = glm::max(bounds.max, Transform(matrix, corner));
    }
    return bounds;
}

} // namespace engine
