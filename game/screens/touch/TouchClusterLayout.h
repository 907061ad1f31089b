// Scales the two clusters of touch controls and moves them in from their corners as far as they keep clear of what
// lies between them. Places count sideways from the canvas's middle line, so both sides share one test.
#pragma once

#include "game/Game.h"

#include <span>

namespace engine {
class Rectangle;
struct Placement;
} // namespace engine

namespace game {

class TouchClusterLayout {
public:
    static constexpr float MinAnchorScale = 0.1f;
    static constexpr float ShapeTolerance = 0.5f; // canvas units by which an obstacle may change unheeded

    // Whether the canvas or an obstacle differs from what the clusters were last laid out for. If so, it is taken over.
    bool Measure(std::span<const Ref<Rectangle>> obstacles, float clearance);
    void Forget() { m_LastCanvasSize = Vec2i(0); }
    // The sign is 1 for the left cluster, -1 for the right one.
    void LayoutSide(Rectangle& anchor, float insetSign, Vec2 maxInset);

private:
    struct Shape {
        Vec2 Center;
        Vec2 HalfSize; // of a circle, x is the radius
        bool IsCircle = false;
    };

    void CollectSideShapes(const Object& parent, const Placement& place);
    bool FitsBesideCenter(float scale, Vec2 inset) const;
    static bool Overlaps(const Shape& control, const Shape& obstacle);

    Vec2i m_LastCanvasSize{0};
    std::vector<Shape> m_CenterShapes, m_MeasuredCenterShapes;
    std::vector<Shape> m_SideShapes; // of the cluster that is being laid out, in its anchor's space
};

} // namespace game
