// Fills rows of equal cells with the active children of its object, from the top down.
#pragma once

#include "engine/canvas/layout/LayoutGroup.h"

namespace engine {

class GridLayout : public LayoutGroup {
    DESCRIBED(GridLayout)

    Vec2 cellSize{100.0f};
    Vec2 spacing{0.0f};
    int columns = 0; // 0: as many as fit

private:
    OwnSettings Settings() const override { return {cellSize.x, cellSize.y, spacing.x, spacing.y, float(columns)}; }
    Vec2 Arrange(std::span<const Item> items, Vec2 room) override;
};

} // namespace engine
