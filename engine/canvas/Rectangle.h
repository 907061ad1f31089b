// The place of an object on a canvas, relative to the rectangle of its parent. It is scaled and turned around its
// pivot by the object's own scale and its rotation about z. All of it can be computed while inactive.
//
// There are three spaces: its own (the pivot at the origin), the canvas's (reference units from the lower left corner
// of the view) and the screen's (pixels).
#pragma once

#include "engine/canvas/Placement.h"
#include "engine/scene/Component.h"

namespace engine {

// Whether what lies below a rectangle swaps left and right for a language that is read from the right.
enum class Mirroring { AsParent, Never, WithLanguage };
DESCRIBE_ENUM(Mirroring, AsParent, Never, WithLanguage)

class Rectangle : public Component {
    DESCRIBED(Rectangle)

    Vec2 Size() const;
    // Changes `sizeDelta` so that the size comes out, whatever the anchors.
    void SetSize(Vec2 size) { sizeDelta += size - Size(); }
    void SetWidth(float width) { sizeDelta.x += width - Size().x; }
    void SetHeight(float height) { sizeDelta.y += height - Size().y; }
    Rect LocalRect() const { return Place().area; }

    // Of the pivot.
    Vec2 CanvasPosition() const { return PointToCanvas(Vec2(0)); }
    void SetCanvasPosition(Vec2 position);
    // Clockwise from its lower left one, in the canvas's space; and what holds them.
    std::array<Vec2, 4> Corners() const;
    Rect CanvasRect() const;
    Vec2 PointToCanvas(Vec2 point) const { return Transform(Place().toCanvas, point); }
    // The origin while it is scaled to nothing.
    Vec2 PointFromCanvas(Vec2 point) const;

    std::optional<Vec2> ScreenToLocal(Vec2 pixel) const { return Place().FromScreen(pixel); }
    bool ContainsScreenPoint(Vec2 pixel) const;

    // These walk up to the canvas.
    Placement Place() const { return Within(ParentPlace()); }
    Placement ParentPlace() const;
    Placement Within(const Placement& parent) const;

    // Shares of the parent's rectangle. Where the two differ, the rectangle stretches with its parent.
    Vec2 anchorMin{0.0f};
    Vec2 anchorMax{1.0f};
    Vec2 pivot{0.5f};            // a share of its own size
    Vec2 anchoredPosition{0.0f}; // from the anchors to the pivot
    Vec2 sizeDelta{0.0f};        // on top of the distance between the anchors
    Mirroring mirroring = Mirroring::AsParent;
    // Whether its pictures move together, from pixel to pixel. Those of a slow thing would tremble otherwise.
    bool keepsToPixels = false;
};

} // namespace engine
