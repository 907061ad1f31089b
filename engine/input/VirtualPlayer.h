// A player who is not there: works the controls of virtual devices, so that contexts, muting and guards all act. His
// pad is a worn one, and his thumbs lean: a stick that is moved along one axis is pushed along the other too.
#pragma once

#include "engine/input/InputAction.h"

namespace engine {

// Without a kind of device, the first of pad, keyboard and mouse that the action is bound to is taken. All throw for
// an action that is unknown or not bound. What is moved arrives with the next input update.
class VirtualPlayer {
public:
    static constexpr float k_TapSeconds = 0.1f;

    // By "Action", or by "Map/Action" where several maps have that name.
    static InputAction& FindAction(std::string_view name);

    static void Press(std::string_view action, float seconds = k_TapSeconds, std::optional<DeviceKind> kind = {});
    // Holds it there until it is moved again.
    static void SetAxis(std::string_view action, Vec2 value, std::optional<DeviceKind> kind = {});

    // Puts a finger down on a pixel, or moves it there.
    static void Touch(int finger, Vec2 position);
    static void Lift(int finger);
    static bool IsTouching(int finger);

    // Plugged in on first use.
    static Ref<InputDevice> Device(DeviceKind kind);
};

} // namespace engine
