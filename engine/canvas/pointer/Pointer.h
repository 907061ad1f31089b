// One mouse or finger on the canvases: what it hovers over, presses and drags. It tells their handlers.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"

namespace engine {

class Pointer {
public:
    explicit Pointer(int id) { m_Event.pointerId = id; }

    // All in pixels.
    void MoveTo(Vec2 position);
    void Press(Vec2 position);
    void Release(Vec2 position);
    void Scroll(Vec2 notches);

    bool IsDown() const { return m_IsDown; }

private:
    using Message = void (PointerHandler::*)(const PointerEvent&);

    struct PressedSpot {
        double time;
        Vec2 position;
        Ref<Object> taker;
    };

    void LookAt(Vec2 position);
    void HoverOver(Ref<Object> target);
    void Drag();
    float Slack() const; // pixels that it may move before that is a drag
    // Whether a press there has just met something that is gone.
    bool IsSecondPress();
    void Tell(Ref<Object> object, PointerGesture gesture, Message message) const;

    PointerEvent m_Event;
    bool m_IsDown = false;
    std::vector<Ref<Object>> m_Hovered; // the outermost first
    Ref<Object> m_Pressed;
    Ref<Object> m_Dragged;
    std::vector<PressedSpot> m_PressedSpots; // of the latest moments
};

} // namespace engine
