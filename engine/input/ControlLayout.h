// The controls that each kind of device has, and the paths ("<Gamepad>/leftStick/up") that name them.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine {

enum class DeviceKind { Gamepad, Keyboard, Mouse, Touchscreen, Custom };

enum class ControlShape {
    Button,    // 0 to 1; also a trigger, and one direction of a stick
    Axis,      // one signed number
    Vector,    // two signed numbers in neighbouring slots
    Direction, // four buttons in neighbouring slots (up, down, left, right), read as a unit vector
};

// One control of a kind of device: a view of the numbered slots in which a device keeps its state.
struct Control {
    DeviceKind kind;
    std::string name;
    ControlShape shape;
    int slot;
    float sign = 1.0f;     // -1 for a button that is the negative half of its slot
    int otherAxis = -1;    // of a stick, for a button that is half of one: its slot
    bool isMotion = false; // adds up during a frame and returns to 0 in the next

    bool IsButton() const { return shape == ControlShape::Button; }
    int SlotCount() const { return shape == ControlShape::Direction ? 4 : shape == ControlShape::Vector ? 2 : 1; }
    bool Overlaps(const Control& other) const;
};

// Controls live as long as the process, so their addresses serve as their identity.
class ControlLayout {
public:
    static std::span<const Control> Of(DeviceKind kind);
    static std::string_view NameOf(DeviceKind kind);

    // The one kind of device that a game may bring. Only the first call of a process counts.
    static void DefineCustom(std::string name, std::span<const std::pair<std::string_view, ControlShape>> controls);

    // Case does not matter. Null when there is no such control.
    static const Control* Find(DeviceKind kind, std::string_view name);
    static const Control* Find(std::string_view path);

    // For names that are written in code: throws when there is no such control.
    static const Control& Get(std::string_view path);
};

} // namespace engine
