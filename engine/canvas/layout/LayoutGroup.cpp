/*
 * Gathers the children that take part with the sizes they want, and lets the derived layout
 * arrange them only if these or the other inputs differ from last time. The derived layout places
 * each child through Put, which overwrites the child's size. So the size that a child with a
 * LayoutElement had before is remembered apart and used wherever the element has no wish.
 */
#include "engine/canvas/layout/LayoutGroup.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/ContentFitter.h"
#include "engine/canvas/layout/LayoutElement.h"

namespace engine {

DESCRIBE(LayoutGroup) {
    BASE(Layout);
    FIELD(padding);
    FIELD(childAlignment);
    OPERATION(ContentWidth);
    OPERATION(ContentHeight);
}

bool LayoutGroup::Refresh(bool isForced) {
    m_Items.clear();
    for (const Ref<Object> child : GetObject().Children())
        if (const std::optional<Item> item = ItemFor(*child))
            m_Items.push_back(*item);
    const Vec2 size = Placement::Of(GetObject()).area.Size();
    const std::tuple inputs(size, padding, childAlignment, Settings());
    if (!isForced && inputs == m_PlacedWith && m_Items == m_PlacedItems)
        return false;

    m_PlacedWith = inputs;
    m_PlacedItems = m_Items;
    // Forgets children whose rectangle is gone.
    std::erase_if(m_SizesBeforeWishes, [](const auto& entry) { return !entry.first; });
    m_ContentSize = Arrange(m_Items, size - padding.Sum()) + padding.Sum();
    return true;
}

std::optional<LayoutGroup::Item> LayoutGroup::ItemFor(const Object& child) {
    const Ref<Rectangle> rectangle = child.IsActiveSelf() ? child.Get<Rectangle>() : nullptr;
    const Ref<LayoutElement> wish = rectangle ? child.Get<LayoutElement>() : nullptr;
    if (!rectangle || (wish && wish->ignoresLayout))
        return std::nullopt;

    // Only the first call stores the size. Later sizeDelta holds what Put wrote, and a stretched
    // child would otherwise count as wanting its stretched size.
    Vec2 own =
        wish ? m_SizesBeforeWishes.try_emplace(rectangle, rectangle->sizeDelta).first->second : rectangle->sizeDelta;
    if (const Ref<ContentFitter> fitter = child.Get<ContentFitter>())
        own = {fitter->fitsWidth ? fitter->FittedSize().x : own.x, fitter->fitsHeight ? fitter->FittedSize().y : own.y};
    if (!wish)
        return Item{rectangle, own};
    return Item{rectangle,
                {std::max(wish->minWidth, wish->preferredWidth >= 0 ? wish->preferredWidth : own.x),
                 std::max(wish->minHeight, wish->preferredHeight >= 0 ? wish->preferredHeight : own.y)},
                wish->flexible,
                wish->shrinks};
}

// Both anchors lie in the parent's upper left corner, so sizeDelta is the plain size. Without
// padding, a child of 100 x 40 with a central pivot and corner (10, 20) gets the position (60,
// -40).
void LayoutGroup::Put(Rectangle& child, Vec2 corner, Vec2 size) const {
    child.anchorMin = child.anchorMax = {0, 1};
    child.sizeDelta = size;
    child.anchoredPosition = Vec2(padding.left + corner.x, -padding.top - corner.y - size.y) + size * child.pivot;
}

} // namespace engine
