/*
 * Keeps the devices and the registered action sets, and carries changes from one to the other.
 * Changes wait in a queue sorted by time until `Update` hands those that are due to `Apply`. That
 * writes them to the device, updates the pointer and the record of presses, and then tells the
 * enabled actions that use the control. Actions report back through `Announce`, which raises the
 * events. Handlers may call in here while this goes on, so loops and shared lists have to bear
 * changes midway.
 */
#include "engine/input/Input.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/input/ActionSet.h"

#include <algorithm>

namespace engine {
namespace {

struct QueuedChange {
    DeviceControl target;
    Vec2 value;
    double time;
};

// In one struct, so that `Stop` can reset it all with one assignment.
struct State {
    std::vector<std::unique_ptr<InputDevice>> ownedDevices;
    std::vector<Ref<InputDevice>> devices; // the one that acted last is at the end
    std::vector<Ref<ActionSet>> sets;
    std::vector<Ref<ActionSet>> livingSets; // keeps its room: a scripted driver asks in every frame
    std::vector<QueuedChange> queue;        // in order of time
    std::vector<QueuedChange> due;
    std::vector<Ref<InputAction>> listeners;
    std::vector<const Control*> keysGoneDown; // in this frame
    const Control* lastPressed = nullptr;
    std::vector<double> heardTimes; // of its latest presses that did something, without another button in between
    bool isHeard = false;           // by now, the present one
    PointerState pointer;
    int nextDeviceId = 1;
};

State s_State;
// Outside `State`, so the count goes on after `Stop`.
int64_t s_UpdateNumber = 0;

// Calls `act` for the enabled actions that `wants` picks. They are picked first, so that an action which a handler
// enables does not hear the press that caused it. Handlers may come back here, hence the list is used as a stack.
template <class Wants, class Act>
void ForEnabledActions(Wants wants, Act act) {
    std::vector<Ref<InputAction>>& listeners = s_State.listeners;
    // A nested call adds its picks behind those of the outer one and cuts the list back to where
    // it began. If the outer call holds 3, the nested one works from index 3 on and leaves 0 to 2
    // alone.
    const size_t first = listeners.size();
    std::erase_if(s_State.sets, [](const Ref<ActionSet>& set) { return !set; });
    for (const Ref<ActionSet>& set : s_State.sets)
        for (const auto& map : set->Maps())
            for (const auto& action : map->Actions())
                if (action->IsEnabled() && wants(*action))
                    listeners.emplace_back(action.get());
    // Goes by index, since a nested call may make the list grow and move. An action is checked
    // again just before its turn, as an earlier handler may have disabled or destroyed it.
    for (size_t index = first; index < listeners.size(); ++index)
        if (const Ref<InputAction> action = listeners[index]; action && action->IsEnabled())
            act(*action);
    listeners.resize(first);
}

void FollowPointer(const InputDevice& device) {
    static const Control& button = ControlLayout::Get("<Mouse>/leftButton");
    static const Control& position = ControlLayout::Get("<Mouse>/position");
    static const Control& scroll = ControlLayout::Get("<Mouse>/scroll");
    static const Control& touch = ControlLayout::Get("<Touchscreen>/primaryTouch/press");
    static const Control& touchPosition = ControlLayout::Get("<Touchscreen>/primaryTouch/position");

    const bool isMouse = device.Kind() == DeviceKind::Mouse;
    if (!isMouse && device.Kind() != DeviceKind::Touchscreen)
        return;
    PointerState& pointer = s_State.pointer;
    const bool isDown = device.IsPressed(isMouse ? button : touch);
    // Collected over the frame, so a press and a release between two updates both show, even
    // though `isDown` ends up as before. `Update` clears them.
    pointer.wentDown |= isDown && !pointer.isDown;
    pointer.wentUp |= !isDown && pointer.isDown;
    pointer.isDown = isDown;
    pointer.isPresent = true;
    pointer.position = device.Read(isMouse ? position : touchPosition);
    pointer.scroll = device.Read(scroll);
}

// A handler that fails must not keep the rest of the frame's input from arriving.
void Guarded(std::string_view what, auto call) {
    try {
        call();
    } catch (const std::exception& error) {
        Log::Error("An input handler of {} failed: {}", what, error.what());
    }
}

// Of fingers the primary touch stands for all, as each that comes down presses it anew. A game's own device repeats
// presses that have been heard once. A letter comes along with its key's place, which counts.
bool CanBePressedTwice(const Control& control) {
    static const Control& touch = ControlLayout::Get("<Touchscreen>/primaryTouch/press");
    return control.IsButton() && control.kind != DeviceKind::Custom && !control.name.starts_with("#(") &&
           (control.kind != DeviceKind::Touchscreen || &control == &touch);
}

// Runs before the handlers, and `EndPress` after them. In between, the times hold earlier presses
// only, so a press can't count as its own predecessor.
void BeginPress(const Control& pressed) {
    std::vector<double>& times = s_State.heardTimes;
    if (&pressed != s_State.lastPressed)
        times.clear();
    // Drops presses that are too old to be the first half of a double press.
    std::erase_if(times, [](double time) { return time < Input::Time() - InputAction::k_DoublePressSeconds; });
    s_State.lastPressed = &pressed;
    s_State.isHeard = false;
}

void EndPress() {
    // Recorded only if an action performed on it, so a press that did nothing can't begin a double
    // press.
    if (s_State.isHeard)
        s_State.heardTimes.push_back(Input::Time());
}

void MakeCurrent(Ref<InputDevice> device) {
    // Moves the device to the end and keeps the order of the rest: if B acts in A, B, C, the list
    // becomes A, C, B. The device must be in the list, as `place + 1` needs a real element.
    const auto place = std::ranges::find(s_State.devices, device);
    std::rotate(place, place + 1, s_State.devices.end());
}

void AnnounceDevice(InputDevice& device, DeviceChange change) {
    Guarded(device.Name(), [&] { Input::DeviceChanged.Raise(device, change); });
}

} // namespace

Ref<InputDevice> Input::AddDevice(DeviceDescription description) {
    auto made = std::make_unique<InputDevice>(s_State.nextDeviceId++, std::move(description));
    const Ref<InputDevice> device = s_State.ownedDevices.emplace_back(std::move(made)).get();
    // At the end, so a new device is the current one of its kind until another acts.
    s_State.devices.push_back(device);
    AnnounceDevice(*device, DeviceChange::Added);
    return device;
}

void Input::RemoveDevice(Ref<InputDevice> device) {
    if (!device)
        return;
    // The order matters. The reset comes while the device is still listed, or actions would not
    // hear its buttons go up. The news of the removal goes out while the object still exists, and
    // only then is it destroyed.
    ResetDevice(device);
    std::erase(s_State.devices, device);
    AnnounceDevice(*device, DeviceChange::Removed);
    // The id is copied beforehand, because the device behind the reference goes away during the
    // erasure.
    std::erase_if(s_State.ownedDevices, [id = device->Id()](const auto& owned) { return owned->Id() == id; });
}

void Input::SetDeviceEnabled(Ref<InputDevice> device, bool enabled) {
    if (device->IsEnabled() == enabled)
        return;
    // Lets go of held buttons before the flag changes, so that no action is left with a press that
    // never ends.
    ResetDevice(device);
    device->m_Enabled = enabled;
    AnnounceDevice(*device, enabled ? DeviceChange::Enabled : DeviceChange::Disabled);
}

void Input::ResetDevice(Ref<InputDevice> device) {
    // Waiting changes go first, or a queued press would undo the reset in a later update.
    std::erase_if(s_State.queue, [&](const QueuedChange& change) { return change.target.device == device; });
    for (const Control& control : ControlLayout::Of(device->Kind()))
        // Sticks too, by their halves; a pointer stays where it is.
        if (control.IsButton() || control.kind == DeviceKind::Custom)
            Apply({device, &control}, Vec2(0.0f));
}

DeviceList Input::Devices() {
    return s_State.devices;
}

Ref<InputDevice> Input::Current(DeviceKind kind) {
    // Searched from the back, where the device that acted last is.
    const auto found = std::find_if(s_State.devices.rbegin(), s_State.devices.rend(),
                                    [&](const Ref<InputDevice>& device) { return device->Kind() == kind; });
    return found == s_State.devices.rend() ? Ref<InputDevice>() : *found;
}

const PointerState& Input::Pointer() {
    return s_State.pointer;
}

bool Input::IsKeyDown(std::string_view key) {
    const Ref<InputDevice> keyboard = Current(DeviceKind::Keyboard);
    const Control* control = keyboard ? ControlLayout::Find(DeviceKind::Keyboard, key) : nullptr;
    return control && keyboard->IsPressed(*control);
}

bool Input::KeyWentDown(std::string_view key) {
    // Compares names exactly, whereas `IsKeyDown` ignores case. A key that went down and up again
    // within the frame still counts.
    return std::ranges::count(s_State.keysGoneDown, key, &Control::name) > 0;
}

void Input::Queue(const DeviceControl& target, Vec2 value, double time) {
    // The upper bound puts a change behind others of the same time, so those keep the order in
    // which they were queued. Pairs such as a position and its press, or a press and its release,
    // rely on this.
    const auto place = std::ranges::upper_bound(s_State.queue, time, {}, &QueuedChange::time);
    s_State.queue.insert(place, {target, value, time});
}

void Input::Unqueue(const DeviceControl& target) {
    std::erase_if(s_State.queue, [&](const QueuedChange& change) {
        // Changes whose time has come stay and still arrive. Overlapping controls count as the
        // target, so naming a stick also removes what waits for its sides.
        return !Clock::HasCome(change.time, Time()) && change.target.device == target.device &&
               change.target.control->Overlaps(*target.control);
    });
}

double Input::Time() {
    return Clock::ExactUnscaledTime();
}

const std::vector<Ref<ActionSet>>& Input::ActionSets() {
    // The list is shared by all callers and filled anew by each call, so the reference shows the
    // latest result.
    std::vector<Ref<ActionSet>>& sets = s_State.livingSets;
    sets = s_State.sets;
    std::erase_if(sets, [](const Ref<ActionSet>& set) { return !set || set->IsDisposed(); });
    return sets;
}

void Input::Update() {
    ++s_UpdateNumber;
    s_State.keysGoneDown.clear();
    s_State.pointer.wentDown = s_State.pointer.wentUp = false;
    // Motion returns to 0 before this frame's changes are added, or old movement would be counted
    // again.
    EndMotion();
    // Actions with something under way are updated before the new changes arrive.
    ForEnabledActions([](const InputAction& action) { return action.m_OwesFirstEvents || action.IsInProgress(); },
                      [](InputAction& action) { action.OnUpdate(); });

    // The queue is sorted by time, so the first change that is not due ends the part that is.
    const auto later =
        std::ranges::find_if(s_State.queue, [](auto& change) { return !Clock::HasCome(change.time, Time()); });
    // Taken out of the queue before any handler runs. What a handler queues now waits for the next
    // update and can't disturb the loop.
    s_State.due.assign(s_State.queue.begin(), later);
    s_State.queue.erase(s_State.queue.begin(), later);
    // Motion is added to what the frame has so far: 3 and then 2 give 5. Other values replace the
    // old one. The device is checked for each change, as a handler of an earlier one may have
    // disabled it.
    for (const auto& [target, value, time] : s_State.due)
        if (target && target.device->IsEnabled())
            Apply(target, target.control->isMotion ? target.device->Read(*target.control) + value : value);
}

void Input::Stop() {
    s_State = {};
    ActionChanged.Clear();
    DeviceChanged.Clear();
    AnyButtonPressed.Clear();
}

void Input::Register(ActionSet& set) {
    s_State.sets.emplace_back(&set);
}

int64_t Input::UpdateNumber() {
    return s_UpdateNumber;
}

bool Input::IsSecondPress(const DeviceControl& pressed, double then) {
    const std::vector<double>& times = s_State.heardTimes;
    // The front is the oldest press still remembered. With times 5.0 and 5.2, a `then` of 5.1
    // gives true and 4.9 gives false.
    return pressed.control == s_State.lastPressed && !times.empty() && times.front() <= then;
}

void Input::Announce(InputAction& action, ActionPhase phase, Event<InputAction&>& event) {
    // Marks the press that is being handled as heard, which `EndPress` looks at. Actions of type
    // `Value` don't count.
    s_State.isHeard |= action.Type() != ActionType::Value && phase == ActionPhase::Performed;
    Guarded(action.Name(), [&] {
        ActionChanged.Raise(action, phase);
        event.Raise(action);
    });
}

void Input::Apply(const DeviceControl& target, Vec2 value) {
    // Has to be read before `Write`, which replaces the state it looks at.
    const bool wasPressed = target.device->IsPressed(*target.control);
    if (!target.device->Write(*target.control, value))
        return;
    const bool goesDown = !wasPressed && target.device->IsPressed(*target.control);
    const bool isPress = goesDown && CanBePressedTwice(*target.control);
    if (isPress)
        BeginPress(*target.control);
    // A return to 0 doesn't make a device current, so letting go of a key or the end of mouse
    // motion takes nothing from the device in use.
    if (value != Vec2(0.0f))
        MakeCurrent(target.device);
    if (goesDown && target.control->IsButton()) {
        // Noted before the event is raised, so that its handlers already find the key in
        // `KeyWentDown`.
        if (target.control->kind == DeviceKind::Keyboard)
            s_State.keysGoneDown.push_back(target.control);
        Guarded("any button", [] { AnyButtonPressed.Raise(); });
    }
    // Done before the actions are told, so that their handlers see the pointer as it is after this
    // change.
    FollowPointer(*target.device);
    ForEnabledActions(
        [&](const InputAction& action) {
            return action.Uses(*target.control) && std::ranges::count(action.Map().Set().Devices(), target.device) > 0;
        },
        [&](InputAction& action) { action.OnControlChanged(target); });
    if (isPress)
        EndPress();
}

void Input::EndMotion() {
    for (size_t index = 0; index < s_State.devices.size(); ++index) {
        // The list is read anew by index and the reference copied, because handlers called by
        // `Apply` may add, remove or reorder devices.
        const Ref<InputDevice> device = s_State.devices[index];
        if (device->Kind() != DeviceKind::Mouse)
            continue;
        for (const Control& control : ControlLayout::Of(DeviceKind::Mouse))
            if (control.isMotion)
                Apply({device, &control}, Vec2(0.0f));
    }
}

} // namespace engine
