/*
 * Plays recorded input through a custom input device. EnsureCreated defines its controls and adds
 * the device once; QueueState then turns each InputFrame into a value for each control and queues
 * them with a single time. ReplayDeviceState does the conversion, the reverse of what InputSampler
 * recorded. Frames queued while there is no device are dropped, so EnsureCreated has to come
 * first.
 */
#include "game/session/replay/input/ReplayInputDevice.h"

#include "engine/input/Input.h"
#include "game/session/replay/input/ReplayedAction.h"

namespace game::Autoplay {

namespace {

using enum ControlShape;

// The order matters: a control's place here is its index in ReplayDeviceState::values, and
// QueueState pairs values with the layout's controls by that index.
constexpr std::pair<std::string_view, ControlShape> k_Controls[] = {
    {"steering", Axis},    {"throttle", Axis},        {"brakes", Axis},         {"zoomIn", Axis},
    {"zoomOut", Axis},     {"menuAxisX", Axis},       {"menuAxisY", Axis},      {"sceneRotation", Vector},
    {"navigate", Vector},  {"navigate3D", Vector},    {"rotate3D", Vector},     {"cameraLookAround", Vector},
    {"lights", Button},    {"horn", Button},          {"skill1", Button},       {"skill2", Button},
    {"skill3", Button},    {"interact", Button},      {"pause", Button},        {"restartCar", Button},
    {"accept", Button},    {"back", Button},          {"north", Button},        {"south", Button},
    {"east", Button},      {"west", Button},          {"chooseEast", Button},   {"chooseNorth", Button},
    {"submit", Button},    {"leaveView", Button},     {"rotReset", Button},     {"togglePhysics", Button},
    {"listUp", Button},    {"listDown", Button},      {"pointerClick", Button}, {"nextCat", Button},
    {"prevCat", Button},   {"specialAction", Button}, {"closeMap", Button},     {"agree", Button},
    {"agreeHeld", Button}, {"anyOther", Button}};

constexpr float k_MenuStep = 0.5f; // of an axis, beyond which it counts as a step that way

class ReplayDeviceState {
public:
    explicit ReplayDeviceState(const InputFrame& frame) {
        // The same bit stands for different actions in different maps, so only those of the
        // frame's own map count. Other controls keep their initial zero, which releases what an
        // earlier frame pressed.
        for (const ReplayedAction& it : ReplayedAction::All())
            if (it.map == frame.Map && it.bit)
                Set(it.control, frame.Bit(*it.bit));
        // These are zero in the frames of other maps.
        Set("steering", frame.Steering);
        // Splits the signed number again: a Drive of -0.4 gives throttle 0 and brakes 0.4.
        Set("throttle", std::max(frame.Drive, 0.0f));
        Set("brakes", std::max(-frame.Drive, 0.0f));
        Set("sceneRotation", frame.SceneRotation);
        Set("navigate", frame.Navigate);
        Set("navigate3D", Vec2(frame.Navigate3D));
        Set("rotate3D", Vec2(frame.Rotate3D));
        Set("cameraLookAround", frame.CameraLookAround);
        // In other maps MenuNav is zero, and the lines below would release a direction button that
        // the loop above has pressed.
        if (frame.Map != InputMapId::Menu)
            return;
        Set("menuAxisX", frame.MenuNav.x);
        Set("menuAxisY", frame.MenuNav.y);
        // Directions come from the axis alone and replace what the loop set: 0.7 presses north,
        // while exactly 0.5 presses nothing.
        Set("north", frame.MenuNav.y > k_MenuStep);
        Set("south", frame.MenuNav.y < -k_MenuStep);
        Set("east", frame.MenuNav.x > k_MenuStep);
        Set("west", frame.MenuNav.x < -k_MenuStep);
    }

    std::array<Vec2, std::size(k_Controls)> values{};

private:
    // Buttons come this way too, as 1 or 0, so each control has one Vec2 whatever its shape.
    void Set(std::string_view control, float value) { Set(control, Vec2(value, 0)); }
    void Set(std::string_view control, Vec2 value) {
        // The control must be listed in k_Controls, since its position there is the index.
        values[std::ranges::find(k_Controls, control, [](auto& it) { return it.first; }) - k_Controls] = value;
    }
};

} // namespace

Ref<InputDevice> ReplayInputDevice::Current() {
    return Input::Current(DeviceKind::Custom);
}

Ref<InputDevice> ReplayInputDevice::EnsureCreated() {
    ControlLayout::DefineCustom(std::string(LayoutName), k_Controls);
    // An existing device is reused, so repeated calls don't add a second one.
    return Current() ? Current() : Input::AddDevice({.kind = DeviceKind::Custom, .product = "Replay Input"});
}

void ReplayInputDevice::Remove() {
    Input::RemoveDevice(Current());
}

void ReplayInputDevice::QueueState(const InputFrame& frame, double time) {
    const Ref<InputDevice> device = Current();
    if (!device)
        return;
    const ReplayDeviceState state(frame);
    // Zeros are queued as well; without them a button would stay down after the frame that let it
    // go.
    for (size_t index = 0; const Control& control : ControlLayout::Of(DeviceKind::Custom))
        Input::Queue({device, &control}, state.values[index++], time);
}

} // namespace game::Autoplay
