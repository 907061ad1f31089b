/*
 * Adds up what the children need along the line, shares out what is left over or lacking, and then
 * puts them one after the other. If no child takes a share, the line keeps its length and is
 * aligned as a whole.
 */
#include "engine/canvas/layout/LineLayout.h"

#include "engine/canvas/Rectangle.h"

namespace engine {

DESCRIBE(LineLayout) {
    BASE(LayoutGroup);
    FIELD(spacing);
    FIELD(stretchesChildren);
}

Vec2 LineLayout::Arrange(std::span<const Item> items, Vec2 room) {
    const int along = m_Axis, across = 1 - m_Axis;
    Vec2 needed(0);
    for (const Item& item : items) {
        needed[along] += item.size[along] + (&item == items.data() ? 0 : spacing);
        needed[across] = stretchesChildren ? room[across] : std::max(needed[across], item.size[across]);
    }

    const float spare = room[along] - needed[along];
    // Children that shrink give way in proportion to their size: 100 and 200 in a room of 240 lack
    // 60, so they lose 20 and 40.
    const auto weight = [&](const Item& item) { return spare < 0 && item.shrinks ? item.size[along] : item.flexible; };
    float flexible = 0;
    for (const Item& item : items)
        flexible += weight(item);
    float next = flexible > 0 ? 0 : AlignedBy(Vec2(spare))[along];
    for (const Item& item : items) {
        Vec2 size = item.size;
        if (flexible > 0)
            size[along] = std::max(0.0f, size[along] + spare * weight(item) / flexible);
        if (stretchesChildren)
            size[across] = room[across];
        Vec2 corner = AlignedBy(room - size);
        corner[along] = next;
        Put(*item.rectangle, corner, size);
        next += size[along] + spacing;
    }
    // Along the line this is the need before sharing, so a fitter isn't misled by stretched
    // children.
    return needed;
}

} // namespace engine
