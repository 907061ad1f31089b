// The dark ground of a page: triangles of a jittered grid in slightly different shades, like the land itself.
#pragma once

#include "engine/canvas/Graphic.h"
#include "game/Game.h"

namespace game {

class FacetedGround : public Graphic {
    DESCRIBED(FacetedGround)

    void Paint(Painter& painter, const Rect& area) override;

private:
    Vec2 Corner(int column, int row, int columns) const;

    // The right edge from the top down, in shares of the rectangle: [across, down].
    std::vector<Vec2> m_Edge{{1, 0}, {1, 1}};
    int m_RowsPerEdgeSegment = 2;
    float m_FacetWidth = 150;
    Color m_LightestColor;
    bool m_HasRaggedTop = false; // for one that lies over another: a straight edge would show as a seam
};

} // namespace game
