/*
 * Walks down the active children that have a Rectangle, adding up their heights, and anchors each
 * to the parent's top edge at the depth reached. Rebuild overwrites the very heights it starts
 * from, so HeightOf remembers them.
 */
#include "engine/canvas/VerticalLayout.h"

#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/Rectangle.h"

namespace engine {

DESCRIBE(VerticalLayout::Padding) {
    FIELD(left);
    FIELD(right);
    FIELD(top);
    FIELD(bottom);
}

DESCRIBE(VerticalLayout) {
    BASE(Component);
    FIELD(spacing);
    FIELD(padding);
    OPERATION(ContentHeight);
}

void VerticalLayout::Rebuild() {
    std::erase_if(m_AuthoredHeights, [](const auto& entry) { return !entry.first; });
    float depth = padding.top;
    float gap = 0;
    for (const Ref<Object> child : GetObject().Children()) {
        const Ref<Rectangle> row = child->Get<Rectangle>();
        if (!row || !child->IsActiveSelf())
            continue;
        const float height = HeightOf(*row);
        // The gap is 0 before the first row only. With 10 of padding, 5 of spacing and rows of 20
        // and 30, the depth goes from 10 to 30 to 65.
        depth += std::exchange(gap, spacing) + height;
        row->anchorMin = {0, 1};
        row->anchorMax = {1, 1};
        row->sizeDelta = {-padding.left - padding.right, height};
        row->anchoredPosition = Vec2(padding.left, -depth) + row->sizeDelta * row->pivot;
    }
    m_ContentHeight = depth + padding.bottom;
}

float VerticalLayout::HeightOf(Rectangle& row) {
    // try_emplace keeps the height seen first; later ones may be Rebuild's own.
    const float authored = m_AuthoredHeights.try_emplace(&row, row.sizeDelta.y).first->second;
    const Ref<LayoutElement> wish = row.Get<LayoutElement>();
    if (!wish)
        return authored;
    return std::max(wish->minHeight, wish->preferredHeight >= 0 ? wish->preferredHeight : authored);
}

} // namespace engine
