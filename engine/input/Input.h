// The input service: keeps the devices, and once a frame turns their queued changes into the events of actions.
#pragma once

#include "engine/input/InputAction.h"

namespace engine {

class ActionSet;

enum class DeviceChange { Added, Removed, Enabled, Disabled };

// The mouse or finger that acted last, as the interface canvas needs it.
struct PointerState {
    Vec2 position{0.0f};    // pixels from the lower left corner
    Vec2 scroll{0.0f};      // notches in this frame
    bool isPresent = false; // one has moved or pressed in this run
    bool isDown = false;
    bool wentDown = false; // in this frame; a quick click sets both
    bool wentUp = false;
};

class Input {
public:
    // Every start, performance and cancellation of every action, just before the action's own event.
    static inline Event<InputAction&, ActionPhase> ActionChanged;
    static inline Event<InputDevice&, DeviceChange> DeviceChanged;
    static inline Event<> AnyButtonPressed; // of any device, bound or not
    // While keys, buttons and pointers reach their handlers: what begins then, the player has called up.
    static inline bool IsArriving = false;

    static Ref<InputDevice> AddDevice(DeviceDescription description);
    static void RemoveDevice(Ref<InputDevice> device);
    // A disabled device is at rest and drops what is queued for it.
    static void SetDeviceEnabled(Ref<InputDevice> device, bool enabled);
    // Lets all its controls go.
    static void ResetDevice(Ref<InputDevice> device);
    static DeviceList Devices();
    // Of that kind, the one that acted or was added last; or none.
    static Ref<InputDevice> Current(DeviceKind kind);
    static const PointerState& Pointer();
    // For developers' short cuts, which have no actions. Keys are named as in bindings.
    static bool IsKeyDown(std::string_view key);
    static bool KeyWentDown(std::string_view key); // in this frame

    // Moves a control in the first update at or after `time`. Changes are handled one by one, in order of time.
    static void Queue(const DeviceControl& target, Vec2 value, double time = Time());
    // Takes back what is queued for a control for later than now.
    static void Unqueue(const DeviceControl& target);
    // Unscaled seconds.
    static double Time();

    // Those that live, oldest first. Valid until the next call.
    static const std::vector<Ref<ActionSet>>& ActionSets();

    static void Update();
    static void Stop();

private:
    friend class ActionSet;
    friend class InputAction;

    static void Register(ActionSet& set);
    static int64_t UpdateNumber();
    // Whether it has just been pressed before, no other button in between, and something heard it that was there by
    // then.
    static bool IsSecondPress(const DeviceControl& pressed, double then);
    static void Announce(InputAction& action, ActionPhase phase, Event<InputAction&>& event);

    static void Apply(const DeviceControl& target, Vec2 value);
    static void EndMotion();
};

} // namespace engine
