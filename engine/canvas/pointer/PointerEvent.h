// What a mouse or a finger has just done.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

struct PointerEvent {
    DESCRIBED(PointerEvent)

    static constexpr int k_Mouse = -1; // its left button; fingers count from 1

    int pointerId = k_Mouse;
    // Pixels. See Canvas::FromScreen and Rectangle::ScreenToLocal.
    Vec2 position{0.0f};
    Vec2 delta{0.0f}; // since its last event
    Vec2 pressPosition{0.0f};
    Vec2 scroll{0.0f}; // notches; up is positive
    bool isDragging = false;
    Ref<Object> target; // whose graphic lies under it
};

} // namespace engine
