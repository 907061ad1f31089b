// Stacks the active children of its object from the top down, each as wide as there is room. A row is as high as its
// LayoutElement asks, or else as it was authored.
#pragma once

#include "engine/scene/Component.h"

#include <unordered_map>

namespace engine {

class Rectangle;

class VerticalLayout : public Component {
    DESCRIBED(VerticalLayout)

    struct Padding {
        DESCRIBED(Padding)
        float left = 0, right = 0, top = 0, bottom = 0;
    };

    // Happens by itself at the end of every frame.
    void Rebuild();
    // Of all rows, with spacing and padding, as of the last rebuild.
    float ContentHeight() const { return m_ContentHeight; }

    float spacing = 0;
    Padding padding;

private:
    int ExecutionOrder() const override { return 20000; } // after whatever may change the rows
    void OnLateFrame() override { Rebuild(); }
    float HeightOf(Rectangle& row);

    std::unordered_map<Ref<Rectangle>, float> m_AuthoredHeights;
    float m_ContentHeight = 0;
};

} // namespace engine
