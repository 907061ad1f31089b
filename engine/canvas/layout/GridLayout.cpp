/*
 * Finds how many cells go in a row, aligns the grid as a whole and puts the children row by row.
 */
#include "engine/canvas/layout/GridLayout.h"

#include "engine/canvas/Rectangle.h"

namespace engine {

DESCRIBE(GridLayout) {
    BASE(LayoutGroup);
    FIELD(cellSize);
    FIELD(spacing);
    FIELD(columns);
}

Vec2 GridLayout::Arrange(std::span<const Item> items, Vec2 room) {
    if (items.empty())
        return Vec2(0);
    const Vec2 pitch = glm::max(cellSize + spacing, 1.0f);
    const int count = int(items.size());
    // Cells 100 wide with spacing 10 in a room of 320: (320 + 10) / 110 makes 3. The small
    // addition keeps rounding from losing a column.
    const int perRow = columns > 0 ? columns : std::max(1, FloorToInt((room.x + spacing.x) / pitch.x + 1e-3f));
    const Vec2 needed = Vec2(std::min(count, perRow), (count + perRow - 1) / perRow) * pitch - spacing;
    for (int i = 0; i < count; ++i)
        Put(*items[i].rectangle, AlignedBy(room - needed) + Vec2(i % perRow, i / perRow) * pitch, cellSize);
    return needed;
}

} // namespace engine
