// What a row and a column have in common: children follow each other along one axis.
#pragma once

#include "engine/canvas/layout/LayoutGroup.h"

namespace engine {

class LineLayout : public LayoutGroup {
    DESCRIBED(LineLayout)

    float spacing = 0;
    // Across the line each child gets all the room there is.
    bool stretchesChildren;

protected:
    LineLayout(int axis, bool stretches) : stretchesChildren(stretches), m_Axis(axis) {}

private:
    OwnSettings Settings() const override { return {spacing, float(stretchesChildren)}; }
    Vec2 Arrange(std::span<const Item> items, Vec2 room) override;

    int m_Axis;
};

} // namespace engine
