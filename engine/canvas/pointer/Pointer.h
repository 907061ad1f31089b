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

    struct Meeting {
        double time;
        Vec2 position;
        Ref<Object> taker;
    };

    void LookAt(Vec2 position);
    void HoverOver(Ref<Object> target);
    void Drag();
    float Slack() const; // pixels that it may move before that is a drag
    Ref<Object> NearestThatTakes(PointerGesture gesture) const;
    // Whether a press there has just met something else.
    bool IsSecondPress(Ref<Object> taker);
    void Tell(Ref<Object> object, PointerGesture gesture, Message message) const;

    PointerEvent m_Event;
    bool m_IsDown = false;
    std::vector<Ref<Object>> m_Hovered; // the outermost first
    Ref<Object> m_Pressed;
    Ref<Object> m_Dragged;
    std::vector<Meeting> m_Met; // by the latest presses
};

} // namespace engine
