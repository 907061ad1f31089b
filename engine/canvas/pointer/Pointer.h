// One mouse or finger on the canvases: what it hovers over, presses and drags. It tells their handlers.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"

namespace engine {

class Pointer {
public:
    explicit Pointer(int id) { m_Event.pointerId = id; }

    // What somebody has pressed where, of the latest moments.
    struct PressedSpot {
        double time;
        Vec2 position;
        Ref<Object> taker;
    };

    // All in pixels.
    void MoveTo(Vec2 position);
    // The spots are those of all pointers, for one hand's fingers take turns.
    void Press(Vec2 position, std::vector<PressedSpot>& spots);
    void Release(Vec2 position);
    void Scroll(Vec2 notches);

    bool IsDown() const { return m_IsDown; }

private:
    using Message = void (PointerHandler::*)(const PointerEvent&);

    void LookAt(Vec2 position);
    void HoverOver(Ref<Object> target);
    void Drag();
    bool FollowsAtOnce() const; // what it drags
    float Slack() const;        // pixels that it may move before that is a drag
    void Tell(Ref<Object> object, PointerGesture gesture, Message message) const;

    PointerEvent m_Event;
    bool m_IsDown = false;
    std::vector<Ref<Object>> m_Hovered; // the outermost first
    Ref<Object> m_Pressed;
    Ref<Object> m_Dragged;
};

} // namespace engine
