// The place of an object on a canvas, relative to the rectangle of its parent. It is scaled and turned around its
// pivot by the object's own scale and its rotation about z. All of it can be computed while inactive.
#pragma once

#include "engine/canvas/Rect.h"
#include "engine/scene/Component.h"

namespace engine {

class Rectangle : public Component {
    DESCRIBED(Rectangle)

    Vec2 Size() const { return InParent(ParentArea()).Size(); }
    // Changes `sizeDelta` so that the size comes out, whatever the anchors.
    void SetSize(Vec2 size) { sizeDelta += size - Size(); }

    // Given the parent's area, its own with the pivot at the origin, and the way from there into the parent's space.
    Rect Area(const Rect& parentArea) const;
    Mat3 ToParent(const Rect& parentArea) const;

    // Shares of the parent's rectangle. Where the two differ, the rectangle stretches with its parent.
    Vec2 anchorMin{0.0f};
    Vec2 anchorMax{1.0f};
    Vec2 pivot{0.5f};            // a share of its own size
    Vec2 anchoredPosition{0.0f}; // from the anchors to the pivot
    Vec2 sizeDelta{0.0f};        // on top of the distance between the anchors

private:
    Rect ParentArea() const;
    Rect InParent(const Rect& parentArea) const;
};

} // namespace engine
