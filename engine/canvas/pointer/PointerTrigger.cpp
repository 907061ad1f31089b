/*
 * Maps each moment to its event and its gesture in one table, from which both the lookup of an
 * event and the choice of gestures follow. A gesture is taken as soon as one of its moments has a
 * listener: with only onClick wired, the object takes the whole press.
 */
#include "engine/canvas/pointer/PointerTrigger.h"

namespace engine {

DESCRIBE(PointerTrigger) {
    BASE(Component);
    FIELD(onEnter);
    FIELD(onExit);
    FIELD(onDown);
    FIELD(onUp);
    FIELD(onClick);
    FIELD(onBeginDrag);
    FIELD(onDrag);
    FIELD(onEndDrag);
    FIELD(onScroll);
}

// Indexed by Moment, so both must keep the same order.
const std::array<PointerTrigger::Entry, 9> PointerTrigger::k_Entries{{
    {&PointerTrigger::onEnter, PointerGesture::Hover},
    {&PointerTrigger::onExit, PointerGesture::Hover},
    {&PointerTrigger::onDown, PointerGesture::Press},
    {&PointerTrigger::onUp, PointerGesture::Press},
    {&PointerTrigger::onClick, PointerGesture::Press},
    {&PointerTrigger::onBeginDrag, PointerGesture::Drag},
    {&PointerTrigger::onDrag, PointerGesture::Drag},
    {&PointerTrigger::onEndDrag, PointerGesture::Drag},
    {&PointerTrigger::onScroll, PointerGesture::Scroll},
}};

// Asking is taken as listening: nothing clears the mark, so the gesture stays taken even if no
// listener is added or the last one leaves.
Event<const PointerEvent&>& PointerTrigger::On(Moment moment) {
    m_AskedFor.set(size_t(moment));
    return this->*k_Entries[size_t(moment)].trigger;
}

bool PointerTrigger::Takes(PointerGesture gesture) const {
    for (size_t i = 0; i < k_Entries.size(); ++i)
        if (k_Entries[i].gesture == gesture && (m_AskedFor[i] || (this->*k_Entries[i].trigger).HasWiredCalls()))
            return true;
    return false;
}

} // namespace engine
