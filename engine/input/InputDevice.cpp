/*
 * Keeps the state of a device as one row of floats, in which a control finds its values by its
 * slot. Write spreads a value over the slots and reports whether they changed; Read puts it
 * together again by the control's shape, and ReadPress weakens the side of a stick that is hardly
 * meant.
 */
#include "engine/input/InputDevice.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

// No thumb pushes a stick quite straight. Up to 40 degrees off, only the side that is meant counts as pressed.
constexpr float k_Straightening = 1.2f;

// The slots of a direction are up, down, left and right, each 0 or 1: (0.6, 0.3) becomes {0, 0, 0,
// 1}.
std::array<float, 4> SlotValues(const Control& control, Vec2 value) {
    if (control.shape != ControlShape::Direction)
        return {value.x * control.sign, value.y};
    const auto pressed = [](float amount) { return amount >= k_PressPoint ? 1.0f : 0.0f; };
    return {pressed(value.y), pressed(-value.y), pressed(-value.x), pressed(value.x)};
}

} // namespace

InputDevice::InputDevice(int id, DeviceDescription description) : m_Id(id), m_Description(std::move(description)) {
    // The last control must have the highest slots, since it alone sets the size.
    const Control& last = ControlLayout::Of(Kind()).back();
    m_Slots.resize(last.slot + last.SlotCount());
}

std::string InputDevice::Name() const {
    return std::string(ControlLayout::NameOf(Kind())) + std::to_string(m_Id);
}

Vec2 InputDevice::Read(const Control& control) const {
    if (control.kind != Kind())
        return Vec2(0.0f);
    const float* slots = &m_Slots[control.slot];
    switch (control.shape) {
    case ControlShape::Button:
        // With sign -1, a slot of -0.8 reads 0.8; with sign 1 it reads 0.
        return {std::max(0.0f, slots[0] * control.sign), 0.0f};
    case ControlShape::Axis:
        return {slots[0], 0.0f};
    case ControlShape::Vector:
        return {slots[0], slots[1]};
    case ControlShape::Direction:
        break;
    }
    // Up and right together give about (0.71, 0.71), opposite sides cancel out, and the maximum
    // avoids dividing by 0 at rest.
    const Vec2 direction(slots[3] - slots[2], slots[0] - slots[1]);
    return direction / std::max(1.0f, glm::length(direction));
}

Vec2 InputDevice::ReadPress(const Control& control) const {
    const Vec2 value = Read(control);
    if (control.otherAxis < 0 || control.kind != Kind())
        return value;
    // With 0.6 on this side and 0.7 on the other axis, 0.6 - 1.2 * 0.1 = 0.48 remains, just short
    // of a press.
    const float other = std::abs(m_Slots[control.otherAxis]);
    return {std::max(0.0f, value.x - k_Straightening * std::max(0.0f, other - value.x)), 0.0f};
}

bool InputDevice::Write(const Control& control, Vec2 value) {
    if (control.kind != Kind())
        return false;
    const std::array<float, 4> values = SlotValues(control, value);
    const auto slots = m_Slots.begin() + control.slot;
    if (std::equal(slots, slots + control.SlotCount(), values.begin()))
        return false;
    std::copy_n(values.begin(), control.SlotCount(), slots);
    return true;
}

} // namespace engine
