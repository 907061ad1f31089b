// Cuts triangles of the overlay to convex outlines, or those out of them. Masks and filled images are made so, which
// needs no stencil and keeps a canvas in few batches.
#pragma once

#include "engine/render/Overlay.h"

#include <array>

namespace engine {

class Cutter {
public:
    using Triangle = std::array<OverlayVertex, 3>;

    // An outline is given corner by corner, in either direction, and holds until it is popped.
    void Push(bool isHole) { m_Cuts.push_back({m_Corners.size(), m_Corners.size(), isHole}); }
    void AddCorner(Vec2 corner);
    void Pop();
    bool IsIdle() const { return m_Cuts.empty(); }

    // Appends what is left of the triangle, three vertices at a time.
    void Cut(const Triangle& triangle, std::vector<OverlayVertex>& pieces) { Cut(triangle, 0, pieces); }

private:
    struct Outline {
        size_t begin, end; // in m_Corners
        bool isHole;
        float twiceArea = 0; // positive when counter-clockwise
    };

    void Cut(const Triangle& triangle, size_t outline, std::vector<OverlayVertex>& pieces);

    std::vector<Outline> m_Cuts;
    std::vector<Vec2> m_Corners;
};

} // namespace engine
