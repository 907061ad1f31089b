/*
 * Builds a table of controls for each kind of device and finds entries in it by path. A builder
 * hands out slot numbers in the order of its calls, and several controls may view the same slots,
 * such as a stick, its axes and its four sides. The built-in tables are made together on first
 * use, the custom one by `DefineCustom`. Callers keep pointers to the entries, so a table must not
 * change once it is in use.
 */
#include "engine/input/ControlLayout.h"

#include "engine/core/Text.h"
#include "engine/input/Fingers.h"

#include <array>
#include <stdexcept>
#include <vector>

namespace engine {
namespace {

// Indexed by `DeviceKind`, so the order must be that of the enum. `Custom` has its name in
// `s_CustomName` instead.
constexpr std::array<std::string_view, 4> k_KindNames = {"Gamepad", "Keyboard", "Mouse", "Touchscreen"};
std::string s_CustomName;
std::vector<Control> s_CustomLayout;

class LayoutBuilder {
public:
    explicit LayoutBuilder(DeviceKind kind) : m_Kind(kind) {}

    void Button(const std::string& name) { Add(name, ControlShape::Button, m_NextSlot++); }

    void Buttons(std::initializer_list<const char*> names) {
        for (const char* name : names)
            Button(name);
    }

    // A second name for the button added last.
    void Usage(const std::string& name) { Add(name, ControlShape::Button, m_NextSlot - 1); }

    // The whole takes no slot of its own but starts at that of its x axis. From slot 12, the
    // vector covers 12 and 13, x is 12, y is 13, and the next control gets 14.
    void Vector(const std::string& name, bool isMotion = false) {
        Add(name, ControlShape::Vector, m_NextSlot).isMotion = isMotion;
        Add(name + "/x", ControlShape::Axis, m_NextSlot++).isMotion = isMotion;
        Add(name + "/y", ControlShape::Axis, m_NextSlot++).isMotion = isMotion;
    }

    void Stick(const std::string& name) {
        const int x = m_NextSlot;
        Vector(name);
        // The sides are views of the two axes and use up no slots. With x in slot 12, "/left"
        // reads slot 12 with sign -1 and has 13 as its other axis.
        for (const auto& [side, slot, sign] :
             {std::tuple("/right", x, 1.0f), {"/left", x, -1.0f}, {"/up", x + 1, 1.0f}, {"/down", x + 1, -1.0f}}) {
            Control& half = Add(name + side, ControlShape::Button, slot);
            half.sign = sign;
            half.otherAxis = slot == x ? x + 1 : x;
        }
    }

    void DirectionPad(const std::string& name) {
        // Starts at the slot of "/up" without taking it. The buttons must follow at once and in
        // this order, as a `Direction` is four neighbouring slots.
        Add(name, ControlShape::Direction, m_NextSlot);
        for (const char* side : {"/up", "/down", "/left", "/right"})
            Button(name + side);
    }

    std::vector<Control> Take() { return std::move(m_Controls); }

private:
    // The reference holds only until the next `Add`, which may move the controls to new memory.
    Control& Add(const std::string& name, ControlShape shape, int slot) {
        return m_Controls.emplace_back(Control{m_Kind, name, shape, slot});
    }

    DeviceKind m_Kind;
    int m_NextSlot = 0;
    std::vector<Control> m_Controls;
};

std::vector<Control> GamepadLayout() {
    LayoutBuilder pad(DeviceKind::Gamepad);
    pad.Button("buttonSouth");
    pad.Usage("{Submit}");
    pad.Button("buttonEast");
    pad.Usage("{Back}");
    pad.Buttons({"buttonWest", "buttonNorth", "start", "select", "leftShoulder", "rightShoulder", "leftTrigger",
                 "rightTrigger", "leftStickPress", "rightStickPress"});
    pad.Stick("leftStick");
    pad.Stick("rightStick");
    pad.DirectionPad("dpad");
    return pad.Take();
}

std::vector<Control> KeyboardLayout() {
    LayoutBuilder keys(DeviceKind::Keyboard);
    // "a" is a place on the keyboard; "#(a)" is whichever key types that letter.
    for (char letter = 'a'; letter <= 'z'; ++letter) {
        keys.Button({letter});
        keys.Button(std::string("#(") + letter + ")");
    }
    for (int digit = 0; digit <= 9; ++digit) {
        keys.Button(std::to_string(digit));
        keys.Button("numpad" + std::to_string(digit));
    }
    for (int number = 1; number <= 12; ++number)
        keys.Button("f" + std::to_string(number));
    keys.Button("enter");
    keys.Usage("numpadEnter"); // means the same everywhere
    keys.Buttons({"space",      "escape",    "backspace",  "tab",      "delete",    "home",       "end",
                  "pageUp",     "pageDown",  "equals",     "minus",    "upArrow",   "downArrow",  "leftArrow",
                  "rightArrow", "leftShift", "rightShift", "leftCtrl", "rightCtrl", "numpadPlus", "numpadMinus"});
    return keys.Take();
}

std::vector<Control> MouseLayout() {
    LayoutBuilder mouse(DeviceKind::Mouse);
    mouse.Buttons({"leftButton", "rightButton", "middleButton"});
    mouse.Vector("position");
    // Marked as motion, so that changes within a frame add up and `Input` sets them back to 0 in
    // the next.
    mouse.Vector("delta", true);
    mouse.Vector("scroll", true);
    return mouse.Take();
}

std::vector<Control> TouchscreenLayout() {
    LayoutBuilder screen(DeviceKind::Touchscreen);
    screen.Button("primaryTouch/press");
    screen.Vector("primaryTouch/position");
    screen.Button("primaryTouch/tap"); // down and up at once, when a short touch ends where it began
    for (int slot = 0; slot < k_TouchSlots; ++slot) {
        screen.Button("touch" + std::to_string(slot) + "/press");
        screen.Vector("touch" + std::to_string(slot) + "/position");
    }
    return screen.Take();
}

} // namespace

// Compares half-open ranges of slots. A stick in slots 12 and 13 overlaps its "/up" in slot 13,
// while its "/x" in slot 12 does not. "/left" and "/right" overlap, as they share a slot.
bool Control::Overlaps(const Control& other) const {
    return kind == other.kind && slot < other.slot + other.SlotCount() && other.slot < slot + SlotCount();
}

std::span<const Control> ControlLayout::Of(DeviceKind kind) {
    // Made once and then constant, which keeps the addresses of the controls valid. The order must
    // be that of `DeviceKind`, which serves as the index.
    static const std::array layouts = {GamepadLayout(), KeyboardLayout(), MouseLayout(), TouchscreenLayout()};
    return kind == DeviceKind::Custom ? s_CustomLayout : layouts[static_cast<size_t>(kind)];
}

void ControlLayout::DefineCustom(std::string name,
                                 std::span<const std::pair<std::string_view, ControlShape>> controls) {
    // Adding to a filled table could move its controls and break the pointers that others hold.
    if (!s_CustomLayout.empty())
        return;
    s_CustomName = std::move(name);
    // A control gets the count so far as its slot, then adds its own size: a vector followed by a
    // button get slots 0 and 2.
    for (int slot = 0; const auto& [control, shape] : controls)
        slot += s_CustomLayout.emplace_back(Control{DeviceKind::Custom, std::string(control), shape, slot}).SlotCount();
}

std::string_view ControlLayout::NameOf(DeviceKind kind) {
    return kind == DeviceKind::Custom ? s_CustomName : k_KindNames[static_cast<size_t>(kind)];
}

const Control* ControlLayout::Find(DeviceKind kind, std::string_view name) {
    for (const Control& control : Of(kind))
        if (EqualsIgnoringCase(control.name, name))
            return &control;
    return nullptr;
}

const Control* ControlLayout::Find(std::string_view path) {
    // In "<Gamepad>/leftStick/up" the ">/" is at 8, so the kind is the 7 characters from 1 on and
    // the control is "leftStick/up", from 10 on. Later slashes belong to the name.
    const size_t end = path.find(">/");
    if (!path.starts_with('<') || end == std::string_view::npos)
        return nullptr;
    // The first kind whose name fits decides. If it lacks the control, the result is null and no
    // further kind is tried.
    for (size_t kind = 0; kind <= size_t(DeviceKind::Custom); ++kind)
        if (EqualsIgnoringCase(NameOf(DeviceKind(kind)), path.substr(1, end - 1)))
            return Find(static_cast<DeviceKind>(kind), path.substr(end + 2));
    return nullptr;
}

const Control& ControlLayout::Get(std::string_view path) {
    if (const Control* control = Find(path))
        return *control;
    throw std::invalid_argument("There is no control \"" + std::string(path) + "\"");
}

} // namespace engine
