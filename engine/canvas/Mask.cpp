/*
 * Turns a mask's rectangle into a cut for the painter, and tells whether a pixel lies in what the
 * mask leaves. Both take the place of `shape` if there is one, and otherwise that of the mask's
 * own object.
 */
#include "engine/canvas/Mask.h"

#include "engine/canvas/Painter.h"
#include "engine/canvas/Rectangle.h"

namespace engine {

DESCRIBE(Mask) {
    BASE(Component);
    FIELD(shape);
    FIELD(cornerRadius);
    FIELD(inverse);
}

namespace {
constexpr int k_PointsPerCorner = 10;
}

void Mask::BeginCut(Painter& painter, const Placement& own) const {
    const Placement place = shape ? shape->Place() : own;
    const Vec2 half = place.area.Size() / 2.0f;
    const float radius = std::max(0.0f, std::min({cornerRadius, half.x, half.y}));
    const std::array<Vec2, 4> centers = Rect{place.area.min + radius, place.area.max - radius}.Corners();

    std::array<Vec2, 4 * k_PointsPerCorner> outline;
    size_t count = 0;
    for (int corner = 0; corner < 4; ++corner)
        for (int point = 0; point < (radius > 0 ? k_PointsPerCorner : 1); ++point) {
            // Ten points make steps of 10 degrees. Corner 0 runs from its bottom to its left, so
            // the centres must go clockwise from the lower left.
            const float angle = (corner + float(point) / (k_PointsPerCorner - 1)) * k_Pi / 2;
            outline[count++] = centers[corner] - radius * Vec2(std::sin(angle), std::cos(angle));
        }
    // BeginCut reads the corners in the painter's current place, so this must come first.
    painter.MoveTo(place.ToScreen());
    painter.BeginCut({outline.data(), count}, inverse);
}

bool Mask::Shows(Vec2 pixel, const Placement& own) const {
    const Placement place = shape ? shape->Place() : own;
    const std::optional<Vec2> point = place.FromScreen(pixel);
    // A pixel without a point counts as outside, which an inverse mask shows.
    return (point && place.area.Contains(*point)) != inverse;
}

} // namespace engine
