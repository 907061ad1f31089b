// Draws the ripples of the liquid surface on its object. Each is a small square of its own, so calm water costs
// nothing.
#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/SquareMesh.h"
#include "game/Game.h"

namespace game {

class RippleRenderer final : public Drawable {
    DESCRIBED(RippleRenderer)

    Bounds WorldBounds() const override { return {}; } // each square is culled by its own
    void AddTo(ViewBuilder& view) override;

private:
    SquareMesh m_Square;
};

} // namespace game
