// A second base for components that answer to a mouse or a finger.
//
// A gesture goes to the nearest object, from the graphic under the pointer upward, on which an enabled handler takes
// it, and there to every handler that does. Only hovering reaches all of them on the way up.
#pragma once

#include "engine/canvas/pointer/PointerEvent.h"

namespace engine {

enum class PointerGesture { Hover, Press, Drag, Scroll };

class PointerHandler {
public:
    virtual bool Takes(PointerGesture gesture) const = 0;

    // Hover. A finger hovers while it is down.
    virtual void OnPointerEnter(const PointerEvent& event) {}
    virtual void OnPointerExit(const PointerEvent& event) {}
    // Press. Who got the down gets the up, and then the click if the pointer is still over it. A drag that another
    // object takes ends the press at once, without a click; one that the same object takes doesn't.
    virtual void OnPointerDown(const PointerEvent& event) {}
    virtual void OnPointerUp(const PointerEvent& event) {}
    virtual void OnPointerClick(const PointerEvent& event) {}
    // Drag.
    virtual void OnBeginDrag(const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) {}
    // Whether it is dragged from the first pixel on, and not only once the pointer has gone too far for a click.
    virtual bool FollowsAtOnce() const { return false; }
    virtual void OnEndDrag(const PointerEvent& event) {}
    // Scroll.
    virtual void OnScroll(const PointerEvent& event) {}

protected:
    ~PointerHandler() = default;
};

} // namespace engine
