// Turns what a pointer does to its object into events, which can be authored:
//
//   "PointerTrigger": {"onEnter": [{"target": ".", "call": "Focus"}]}
//
// It takes only the gestures that something listens to.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/scene/Component.h"
#include "engine/scene/WiredEvent.h"

#include <bitset>

namespace engine {

class PointerTrigger : public Component, public PointerHandler {
    DESCRIBED(PointerTrigger)

    enum class Moment { Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag, Scroll };

    // For listeners added at run time.
    Event<const PointerEvent&>& On(Moment moment);

private:
    using Trigger = WiredEvent<const PointerEvent&>;

    bool Takes(PointerGesture gesture) const override;
    void OnPointerEnter(const PointerEvent& event) override { onEnter.Raise(event); }
    void OnPointerExit(const PointerEvent& event) override { onExit.Raise(event); }
    void OnPointerDown(const PointerEvent& event) override { onDown.Raise(event); }
    void OnPointerUp(const PointerEvent& event) override { onUp.Raise(event); }
    void OnPointerClick(const PointerEvent& event) override { onClick.Raise(event); }
    void OnBeginDrag(const PointerEvent& event) override { onBeginDrag.Raise(event); }
    void OnDrag(const PointerEvent& event) override { onDrag.Raise(event); }
    void OnEndDrag(const PointerEvent& event) override { onEndDrag.Raise(event); }
    void OnScroll(const PointerEvent& event) override { onScroll.Raise(event); }

    struct Entry {
        Trigger PointerTrigger::* trigger;
        PointerGesture gesture;
    };
    static const std::array<Entry, 9> k_Entries; // in the order of the moments

    Trigger onEnter, onExit, onDown, onUp, onClick, onBeginDrag, onDrag, onEndDrag, onScroll;

    std::bitset<9> m_AskedFor;
};

} // namespace engine
