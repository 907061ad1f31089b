// The base of the layouts that place the active children of their object. Each child keeps its own size unless a
// LayoutElement asks for another; one with a ContentFitter has sized itself.
#pragma once

#include "engine/canvas/Rect.h"
#include "engine/canvas/layout/Layout.h"

#include <optional>
#include <unordered_map>

namespace engine {

class Rectangle;

class LayoutGroup : public Layout {
    DESCRIBED(LayoutGroup)

    // With all that lies below it.
    void Rebuild() { Layout::Rebuild(GetObject()); }
    // Of all children, with spacing and padding, as they were last placed.
    float ContentWidth() const { return m_ContentSize.x; }
    float ContentHeight() const { return m_ContentSize.y; }

    Sides padding;
    // Where the children go when there is room to spare: (0, 1) is the upper left corner, (0.5, 0.5) the middle.
    Vec2 childAlignment{0, 1};

protected:
    struct Item {
        Ref<Rectangle> rectangle;
        Vec2 size;
        float flexible = 0;
        bool shrinks = false;

        bool operator==(const Item&) const = default;
    };
    using OwnSettings = std::array<float, 5>;

    // What else the result depends on.
    virtual OwnSettings Settings() const = 0;
    // Places them in a room of this size, which lies within the padding, and answers how much of it they need.
    virtual Vec2 Arrange(std::span<const Item> items, Vec2 room) = 0;
    // `corner` leads from the room's upper left corner to the child's, y down.
    void Put(Rectangle& child, Vec2 corner, Vec2 size) const;
    // From the room's upper left corner to that of something which leaves so much to spare.
    Vec2 AlignedBy(Vec2 spare) const { return spare * Vec2(childAlignment.x, 1 - childAlignment.y); }

private:
    bool Refresh(bool isForced) final;
    std::optional<Item> ItemFor(const Object& child);

    std::vector<Item> m_Items, m_PlacedItems;
    std::tuple<Vec2, Sides, Vec2, OwnSettings> m_PlacedWith;
    std::unordered_map<Ref<Rectangle>, Vec2> m_SizesBeforeWishes;
    Vec2 m_ContentSize{0.0f};
};

} // namespace engine
