// A pad, keyboard, mouse or touchscreen, real or virtual: what it is and the state of its controls.
#pragma once

#include "engine/core/Ref.h"
#include "engine/input/ControlLayout.h"
#include "engine/maths/Maths.h"

namespace engine {

inline constexpr float k_PressPoint = 0.5f;
// Lower than the press point, so that a stick or trigger that trembles there does not press again and again.
inline constexpr float k_ReleasePoint = 0.375f;

enum class PadFamily { Generic, DualShock, XInput };

struct DeviceDescription {
    DeviceKind kind = DeviceKind::Gamepad;
    PadFamily family = PadFamily::Generic;
    std::string interfaceName = "Virtual";
    std::string product;
    std::string manufacturer;
    std::string capabilities; // JSON, such as {"vendorId":1356,"productId":2508}
    bool runsInBackground = true;
};

// Made and fed by `Input`.
class InputDevice : public Entity {
public:
    InputDevice(int id, DeviceDescription description);

    int Id() const { return m_Id; }
    DeviceKind Kind() const { return m_Description.kind; }
    const DeviceDescription& Description() const { return m_Description; }
    std::string Name() const;
    bool IsEnabled() const { return m_Enabled; }

    // Buttons and axes answer in x. A control of another kind of device reads 0.
    Vec2 Read(const Control& control) const;
    // As a button that is pressed for itself: of a stick that is pushed askew, only the side that is meant.
    Vec2 ReadPress(const Control& control) const;
    bool IsPressed(const Control& control) const { return ReadPress(control).x >= k_PressPoint; }
    // Between the two it is what it was before.
    bool IsReleased(const Control& control) const { return ReadPress(control).x < k_ReleasePoint; }

private:
    friend class Input;

    // Whether the state changed.
    bool Write(const Control& control, Vec2 value);

    int m_Id;
    DeviceDescription m_Description;
    bool m_Enabled = true;
    std::vector<float> m_Slots;
};

// One control of one device.
struct DeviceControl {
    Ref<InputDevice> device;
    const Control* control = nullptr;

    explicit operator bool() const { return control && device; }
    float Magnitude() const { return *this ? glm::length(device->Read(*control)) : 0.0f; }
};

} // namespace engine
