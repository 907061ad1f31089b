/*
 * Turns the positions and presses of one pointer into calls of the handlers. Every step first
 * looks up what lies under the pointer and updates the hovering, then tells the objects that took
 * the press or the drag. Those are chosen once, when the pointer goes down, and keep getting its
 * events wherever it moves. One event object is kept and reused for all calls, so values that hold
 * for a single step are set back after it.
 */
#include "engine/canvas/pointer/Pointer.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/widgets/Selection.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

constexpr float k_MouseSlack = 14; // canvas units

template <class Visit>
void ForHandlers(Object& object, PointerGesture gesture, Visit visit) {
    object.Notify("A pointer event", [&](Component& component) {
        auto* handler = dynamic_cast<PointerHandler*>(&component);
        if (handler && component.IsActiveAndEnabled() && handler->Takes(gesture))
            visit(*handler);
    });
}

// Climbs from the target to the root and stops at the first object with an enabled handler for the
// gesture; null if there is none.
Ref<Object> NearestThatTakes(PointerGesture gesture, Ref<Object> target) {
    for (Ref<Object> object = target; object; object = object->Parent()) {
        bool isTaken = false;
        ForHandlers(*object, gesture, [&](PointerHandler&) { isTaken = true; });
        if (isTaken)
            return object;
    }
    return nullptr;
}

Ref<Object> ObjectAt(Vec2 position) {
    const Ref<Graphic> graphic = Canvas::GraphicAt(position);
    return graphic ? &graphic->GetObject() : nullptr;
}

// Whether a press there has just met something else than what is there now.
bool IsSecondPress(Vec2 position, std::vector<Pointer::PressedSpot>& spots) {
    // Guards against a double tap whose first tap changed the screen: if a button was pressed here
    // a moment ago and something else would take the press now, the second tap wasn't meant for
    // that. Pressing the same button twice quickly still counts.
    const double earliest = Input::Time() - InputAction::k_DoublePressSeconds;
    std::erase_if(spots, [=](const Pointer::PressedSpot& it) { return it.time < earliest; });
    return std::ranges::any_of(spots, [&](const Pointer::PressedSpot& it) {
        return Distance(it.position, position) <= Fingers::TapSlack() &&
               it.taker != NearestThatTakes(PointerGesture::Press, ObjectAt(it.position));
    });
}

} // namespace

void Pointer::MoveTo(Vec2 position) {
    if (position == m_Event.position)
        return;
    LookAt(position);
    if (m_IsDown)
        Drag();
}

void Pointer::Press(Vec2 position, std::vector<PressedSpot>& spots) {
    LookAt(position);
    m_IsDown = true;
    m_Event.pressPosition = position;
    // A finger lands far from where it last was; that jump is no movement.
    m_Event.delta = Vec2(0);
    m_Pressed = NearestThatTakes(PointerGesture::Press, m_Event.target);
    m_Dragged = NearestThatTakes(PointerGesture::Drag, m_Event.target);
    if (IsSecondPress(position, spots)) {
        if (FollowsAtOnce()) // as a slider does; a list can still be drawn along
            m_Dragged = nullptr;
        // With nobody pressed, the release brings neither an up nor a click.
        m_Pressed = nullptr;
        return;
    }
    // Only presses that were taken are remembered; one that was ignored above doesn't prolong the
    // guard.
    if (m_Pressed)
        spots.push_back({Input::Time(), position, m_Pressed});
    Selection::ClearUnlessOn(m_Pressed);
    Tell(m_Pressed, PointerGesture::Press, &PointerHandler::OnPointerDown);
}

// The last stretch of the way is still dragged, as the pointer counts as down until after the
// move. Then come the up, the click and the end of the drag, in this order, with isDragging still
// set so that a handler can tell a click after a drag.
void Pointer::Release(Vec2 position) {
    MoveTo(position);
    LookAt(position); // what lies there may have changed while the pointer stood still
    m_IsDown = false;
    const Ref<Object> pressed = std::exchange(m_Pressed, nullptr);
    const bool isStillOver = pressed == NearestThatTakes(PointerGesture::Press, m_Event.target);
    Tell(pressed, PointerGesture::Press, &PointerHandler::OnPointerUp);
    if (isStillOver)
        Tell(pressed, PointerGesture::Press, &PointerHandler::OnPointerClick);
    if (m_Event.isDragging)
        Tell(m_Dragged, PointerGesture::Drag, &PointerHandler::OnEndDrag);
    m_Event.isDragging = false;
    // A lifted finger is nowhere, while the mouse still hovers.
    if (m_Event.pointerId != PointerEvent::k_Mouse)
        HoverOver(nullptr);
}

void Pointer::Scroll(Vec2 notches) {
    LookAt(m_Event.position);
    m_Event.scroll = notches;
    Tell(NearestThatTakes(PointerGesture::Scroll, m_Event.target), PointerGesture::Scroll, &PointerHandler::OnScroll);
    m_Event.scroll = Vec2(0);
}

void Pointer::LookAt(Vec2 position) {
    m_Event.delta = position - std::exchange(m_Event.position, position);
    m_Event.target = ObjectAt(position);
    HoverOver(m_Event.target);
}

// Keeps the part of the path that old and new target share. From one button to its neighbour in
// the same panel, the first button exits and the second enters; the panel hears nothing.
void Pointer::HoverOver(Ref<Object> target) {
    while (!m_Hovered.empty() && !(target && m_Hovered.back() && target->IsInside(*m_Hovered.back()))) {
        Tell(m_Hovered.back(), PointerGesture::Hover, &PointerHandler::OnPointerExit);
        m_Hovered.pop_back();
    }
    const size_t kept = m_Hovered.size();
    // Climbing finds the innermost first; inserting each at the same index leaves the outermost
    // first.
    for (Ref<Object> object = target; object && (kept == 0 || object != m_Hovered[kept - 1]); object = object->Parent())
        m_Hovered.insert(m_Hovered.begin() + kept, object);
    for (size_t i = kept; i < m_Hovered.size(); ++i)
        Tell(m_Hovered[i], PointerGesture::Hover, &PointerHandler::OnPointerEnter);
}

void Pointer::Drag() {
    if (!m_Dragged)
        return;
    if (!m_Event.isDragging) {
        if (Distance(m_Event.position, m_Event.pressPosition) < Slack())
            return;
        m_Event.isDragging = true;
        Tell(m_Dragged, PointerGesture::Drag, &PointerHandler::OnBeginDrag);
        // Forgetting the pressed object here is what keeps Release from clicking it.
        if (m_Pressed != m_Dragged)
            Tell(std::exchange(m_Pressed, nullptr), PointerGesture::Press, &PointerHandler::OnPointerUp);
    }
    Tell(m_Dragged, PointerGesture::Drag, &PointerHandler::OnDrag);
}

bool Pointer::FollowsAtOnce() const {
    bool followsAtOnce = false;
    if (m_Dragged)
        ForHandlers(*m_Dragged, PointerGesture::Drag,
                    [&](PointerHandler& handler) { followsAtOnce |= handler.FollowsAtOnce(); });
    return followsAtOnce;
}

// At 2 pixels per unit the mouse may stray 28 pixels before a click becomes a drag.
float Pointer::Slack() const {
    return FollowsAtOnce()                              ? 0
           : m_Event.pointerId == PointerEvent::k_Mouse ? k_MouseSlack * Canvas::PixelsPerUnit()
                                                        : Fingers::TapSlack();
}

void Pointer::Tell(Ref<Object> object, PointerGesture gesture, Message message) const {
    if (object)
        ForHandlers(*object, gesture, [&](PointerHandler& handler) { (handler.*message)(m_Event); });
}

} // namespace engine
