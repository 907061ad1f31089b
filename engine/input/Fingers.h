// The fingers on a touchscreen. Each has a slot from when it comes down until it lifts. The one that came down last is
// also the primary touch, so that a finger which rests on the glass hides no other; taps are any finger's.
#pragma once

#include "engine/input/InputDevice.h"

#include <array>
#include <optional>

namespace engine {

inline constexpr int k_TouchSlots = 10;

struct Touch {
    int id = 0;
    bool isPressed = false;
    Vec2 position{0.0f}; // pixels from the lower left corner
};

class Fingers {
public:
    // A slot of the touchscreen that was used last; not pressed without one.
    static Touch Read(int slot);
    static int IdOf(int slot) { return slot + 1; }
    // Pixels by which a finger may roll and still tap: some three millimetres on a phone held sideways.
    static float TapSlack();
    // Whether it is a finger at the left or right edge. It may be a thumb that only carries the device.
    static bool IsGrip(const DeviceControl& pressed);
    // The press of the finger that is the primary touch now, which lasts when another lands. None on other devices.
    static DeviceControl Holder(const DeviceControl& pressed);

    // For whoever feeds a touchscreen. `finger` is the feeder's own name for it. All arrives with the next update.
    void Move(Ref<InputDevice> screen, int64_t finger, Vec2 position);
    // False for a finger that is not down.
    bool Lift(Ref<InputDevice> screen, int64_t finger);
    bool IsDown(int64_t finger) const { return SlotOf(finger) < k_TouchSlots; }

private:
    static constexpr int k_NoSlot = -1;

    struct Contact {
        int64_t finger;
        Vec2 start;
        double startTime;
        bool hasStrayed = false;
    };

    int SlotOf(int64_t finger) const;

    std::array<std::optional<Contact>, k_TouchSlots> m_Slots;
    int m_Primary = k_NoSlot;
};

} // namespace engine
