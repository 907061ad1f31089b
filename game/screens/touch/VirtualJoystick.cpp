/*
 * Turns the screen position of one pointer into a vector no longer than 1 and shows it with a
 * knob. TryCapture gives a free stick to a pointer and passes its position on to Drag, which works
 * out the value and moves the knob; Release sets both back to zero. Each frame has to run
 * BeginFrame, then the owner's drags, then EndFrame, which frees a stick whose owner has sent
 * none.
 */
#include "game/screens/touch/VirtualJoystick.h"

#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(VirtualJoystick) {
    BASE(Component);
    FIELD(m_Knob);
    FIELD(m_Radius);
    FIELD(m_DeadZone);
    FIELD(m_Axes);
    FIELD(m_Rect);
    OPERATION(IsCaptured);
    OPERATION(Value);
}

Ref<Rectangle> VirtualJoystick::Rect() const {
    return m_Rect ? m_Rect : Get<Rectangle>();
}

float VirtualJoystick::Radius() const {
    return m_Radius > 0 ? m_Radius : OuterRadius();
}

bool VirtualJoystick::TryCapture(int pointerId, Vec2 screenPos) {
    if (IsCaptured() || !IsActiveAndEnabled())
        return false;
    const std::optional<Vec2> offset = OffsetOf(screenPos);
    if (!offset || Length(*offset) > OuterRadius())
        return false;
    m_OwnerId = pointerId;
    // The capture is also the first drag, so value and knob respond at once and EndFrame finds the
    // owner seen.
    return Drag(pointerId, screenPos);
}

bool VirtualJoystick::Drag(int pointerId, Vec2 screenPos) {
    if (!IsCaptured() || pointerId != m_OwnerId)
        return false;
    m_OwnerSeenThisFrame = true;
    const std::optional<Vec2> offset = OffsetOf(screenPos);
    // A position that can't be mapped into the rectangle keeps the last value and the hold, as the
    // owner was already marked as seen.
    if (!offset)
        return true;
    const float radius = Radius();
    // The comparisons become factors of 1 or 0, so a Horizontal stick drops y before the length is
    // clamped.
    const Vec2 free(m_Axes != Axes::Vertical, m_Axes != Axes::Horizontal);
    const Vec2 deflection = radius > 0 ? ClampLength(*offset * free / radius, 1) : Vec2(0);
    // The rest of the travel is stretched to the full range, so the value doesn't jump at the dead
    // zone's edge. With a dead zone of 0.1, a deflection of 0.55 gives (0.55 - 0.1) / 0.9 = 0.5,
    // while the knob still stands at 0.55 of the radius.
    m_Value = Normalized(deflection) * InverseLerp(m_DeadZone, 1, Length(deflection));
    if (m_Knob)
        m_Knob->anchoredPosition = deflection * radius;
    return true;
}

void VirtualJoystick::Release() {
    m_OwnerId = NoPointer;
    m_OwnerSeenThisFrame = false;
    m_Value = Vec2(0);
    if (m_Knob)
        m_Knob->anchoredPosition = Vec2(0);
}

void VirtualJoystick::Release(int pointerId) {
    if (pointerId == m_OwnerId)
        Release();
}

void VirtualJoystick::EndFrame() {
    if (IsCaptured() && !m_OwnerSeenThisFrame)
        Release();
}

std::optional<Vec2> VirtualJoystick::OffsetOf(Vec2 screenPos) const {
    const Placement place = Rect()->Place();
    const std::optional<Vec2> point = place.FromScreen(screenPos);
    return point ? std::optional(*point - place.area.Center()) : std::nullopt;
}

float VirtualJoystick::OuterRadius() const {
    const Vec2 size = Rect()->Size();
    return std::min(size.x, size.y) / 2;
}

} // namespace game
