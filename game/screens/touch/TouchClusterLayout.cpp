/*
 * Fits a corner cluster of controls beside the obstacles at the middle of the canvas. Measure
 * comes first: it stores the canvas size and the obstacles' shapes, and tells whether a new layout
 * is due. LayoutSide then gathers the shapes of one cluster and searches for the largest scale,
 * and after it the largest inset, at which none of them overlaps an obstacle. Both sides use the
 * same buffer for their shapes, so they are laid out one after the other.
 */
#include "game/screens/touch/TouchClusterLayout.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "game/screens/touch/VirtualJoystick.h"

namespace game {
namespace {

constexpr int k_Halvings = 12;

// The largest value that fits; the lowest if none does.
template <class Fits>
float Bisect(float low, float high, Fits fits) {
    // Halving only comes near the upper end, so that one is tried by itself and returned exactly.
    if (fits(high))
        return high;
    if (!fits(low))
        return low;
    // From here low fits and high does not, and each step keeps it so. Twelve steps narrow a range
    // of 110 to about 0.03. This relies on everything below a fitting value fitting too.
    for (int i = 0; i < k_Halvings; ++i) {
        const float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

} // namespace

bool TouchClusterLayout::Measure(std::span<const Ref<Rectangle>> obstacles, float clearance) {
    const Rect canvas = Canvas::Area();
    m_MeasuredCenterShapes.clear();
    for (const Ref<Rectangle>& obstacle : obstacles) {
        if (!obstacle || !obstacle->GetObject().IsActive() || !obstacle->GetObject().FindInParents<Canvas>())
            continue;
        const Rect box = obstacle->CanvasRect();
        // The distance from the middle line has no sign, so an obstacle on one side holds back
        // both clusters. Clearance widens every edge: a box of 100 by 40 with clearance 10 gets
        // half sizes of 60 and 30.
        m_MeasuredCenterShapes.push_back(
            {{std::abs(box.Center().x - canvas.Center().x), box.Center().y}, box.Size() / 2.0f + clearance});
    }

    const auto isAlike = [](const Shape& a, const Shape& b) {
        return Distance(a.Center, b.Center) <= ShapeTolerance && Distance(a.HalfSize, b.HalfSize) <= ShapeTolerance;
    };
    const Vec2i size(RoundToInt(canvas.Size().x), RoundToInt(canvas.Size().y));
    // The comparison is with the shapes last taken over, not with those of the previous call, so a
    // slow drift still counts once it exceeds the tolerance. An obstacle more or less is a change
    // as well.
    if (size.y == 0 ||
        (size == m_LastCanvasSize && std::ranges::equal(m_MeasuredCenterShapes, m_CenterShapes, isAlike)))
        return false;
    m_LastCanvasSize = size;
    m_CenterShapes = m_MeasuredCenterShapes;
    return true;
}

void TouchClusterLayout::LayoutSide(Rectangle& anchor, float insetSign, Vec2 maxInset) {
    m_SideShapes.clear();
    CollectSideShapes(anchor.GetObject(), {.area = anchor.LocalRect()});
    // Size goes before position: the scale is found with no sideways inset, then the cluster moves
    // in as far as that scale allows. If nothing fits, it ends at MinAnchorScale with no sideways
    // inset.
    const float scale = Bisect(MinAnchorScale, 1, [&](float it) { return FitsBesideCenter(it, {0, maxInset.y}); });
    const float inset = Bisect(0, maxInset.x, [&](float it) { return FitsBesideCenter(scale, {it, maxInset.y}); });
    anchor.GetObject().SetLocalScale(Vec3(scale));
    anchor.anchoredPosition = {inset * insetSign, maxInset.y};
}

void TouchClusterLayout::CollectSideShapes(const Object& parent, const Placement& parentPlace) {
    for (const Ref<Object> child : parent.Children()) {
        if (!child->IsActiveSelf())
            continue;
        const Placement place = parentPlace.Below(*child);
        const Rect box = place.area.Transformed(place.toCanvas);
        const bool isStick = bool(child->Get<VirtualJoystick>());
        if (child->Get<Rectangle>())
            m_SideShapes.push_back({{std::abs(box.Center().x), box.Center().y}, box.Size() / 2.0f, isStick});
        // A stick counts as one circle; whatever lies below it adds no shapes.
        if (!isStick)
            CollectSideShapes(*child, place);
    }
}

bool TouchClusterLayout::FitsBesideCenter(float scale, Vec2 inset) const {
    const float halfWidth = m_LastCanvasSize.x / 2.0f;
    for (const Shape& shape : m_SideShapes) {
        // Turns a distance from the corner into one from the middle line. On a canvas 1000 wide,
        // an inset of 40 and a centre at 100 with scale 1 give 140 from the corner, thus 360 from
        // the middle.
        const Vec2 fromCorner = inset + shape.Center * scale;
        const Shape placed{{halfWidth - fromCorner.x, fromCorner.y}, shape.HalfSize * scale, shape.IsCircle};
        if (std::ranges::any_of(m_CenterShapes, [&](const Shape& obstacle) { return Overlaps(placed, obstacle); }))
            return false;
    }
    return true;
}

// Obstacles are always rectangles.
bool TouchClusterLayout::Overlaps(const Shape& control, const Shape& obstacle) {
    // How far the control's centre lies outside the obstacle on each axis, negative when within
    // its extent. A gap of 8 on both axes is about 11.3 at the corner, so a circle of radius 10 is
    // clear while a square of half size 10 overlaps.
    const Vec2 gap = glm::abs(control.Center - obstacle.Center) - obstacle.HalfSize;
    if (control.IsCircle)
        return Length(glm::max(gap, 0.0f)) < control.HalfSize.x;
    return gap.x < control.HalfSize.x && gap.y < control.HalfSize.y;
}

} // namespace game
