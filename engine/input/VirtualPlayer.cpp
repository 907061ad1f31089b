/*
 * Plays actions by queuing changes on virtual devices. A name leads to an action, then to one
 * binding, whose parts each get their share of the value; sticks and triggers take a detour
 * through `PadWear` before they reach `Input::Queue`. The devices are shared by all calls, one for
 * each kind, and are made when first asked for. Touches bypass actions and go through `s_Fingers`.
 */
#include "engine/input/VirtualPlayer.h"

#include "engine/input/ActionSet.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/input/PadWear.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace engine {
namespace {

using Role = Binding::Role;

// Indexed by `DeviceKind`; an empty slot means that the device isn't plugged in yet.
std::array<Ref<InputDevice>, 4> s_Devices;
Fingers s_Fingers;

const Binding& BindingOn(const InputAction& action, std::optional<DeviceKind> wanted) {
    // The order of kinds outranks the order of bindings: a pad binding listed last still beats a
    // keyboard binding listed first. One part on the right kind is enough to choose the whole
    // binding. If a kind is wanted, each round looks for that one.
    for (const DeviceKind kind : {DeviceKind::Gamepad, DeviceKind::Keyboard, DeviceKind::Mouse})
        for (const Binding& binding : action.Bindings())
            for (const Binding::Part& part : binding.Parts())
                if (part.control && part.control->kind == wanted.value_or(kind))
                    return binding;
    const std::string device = wanted ? " on the " + std::string(ControlLayout::NameOf(*wanted)) : "";
    throw std::invalid_argument("The action \"" + action.Name() + "\" is bound to nothing" + device);
}

// Where a part of a binding must stand for the binding to read `value`.
Vec2 ShareOf(Role role, Vec2 value) {
    // Directions give only positive amounts, in x: for (0, -0.7) the share of `Down` is 0.7 and
    // that of `Up` is 0. A modifier is fully down for any value but zero.
    switch (role) {
    case Role::Up:
        return {std::max(0.0f, value.y), 0.0f};
    case Role::Down:
        return {std::max(0.0f, -value.y), 0.0f};
    case Role::Left:
        return {std::max(0.0f, -value.x), 0.0f};
    case Role::Right:
        return {std::max(0.0f, value.x), 0.0f};
    case Role::Modifier:
        return {value == Vec2(0.0f) ? 0.0f : 1.0f, 0.0f};
    case Role::Value:
        break;
    }
    return value;
}

// What the pad says at rest.
constexpr float k_RestingTrigger = 0.1f;
constexpr Vec2 k_RestingStick(-0.16f, 0.12f);

// No thumb pushes a stick quite straight: the axis that isn't meant comes along, as far as the round gate lets it.
Vec2 Leaning(Vec2 meant) {
    constexpr float k_Furthest = 0.95f, k_Lean = 0.6f;
    if (meant.x != 0.0f && meant.y != 0.0f)
        return meant;
    // One axis is zero here, so the sum is the other one. A full push of 1 becomes 0.95 with a
    // lean of about 0.31, which just reaches the rim of the unit circle; a push of 0.5 leans by
    // 0.6. The clamp also keeps the root's argument positive.
    const float push = Clamp(meant.x + meant.y, -k_Furthest, k_Furthest);
    const float lean = std::min(k_Lean, std::sqrt(1.0f - push * push));
    return meant.x != 0.0f ? Vec2(push, lean) : Vec2(lean, push);
}

void MoveStick(const Control& stick, Vec2 position, double time) {
    // Zero must not reach `Leaning`, which would turn it into (0.6, 0). The resting value is
    // already what the pad says, so it skips `SaidByStick` as well.
    const Vec2 said = position == Vec2(0.0f) ? k_RestingStick : PadWear::SaidByStick(stick.name, Leaning(position));
    Input::Queue({VirtualPlayer::Device(DeviceKind::Gamepad), &stick}, PadWear::StickPosition(stick.name, said), time);
}

void MoveTrigger(const Control& trigger, float position, double time) {
    const float said = position == 0.0f ? k_RestingTrigger : PadWear::SaidByTrigger(position);
    Input::Queue({VirtualPlayer::Device(DeviceKind::Gamepad), &trigger}, {PadWear::TriggerPosition(said), 0.0f}, time);
}

bool IsTrigger(const Control& control) {
    return control.kind == DeviceKind::Gamepad && control.name.ends_with("Trigger");
}

// The whole stick that a control is a part of, or null.
const Control* StickOf(const Control& control) {
    // A whole stick has to find itself here too: `PositionFor` and `Device` both compare the
    // result with the control they started from.
    const auto isStick = [&](const Control& other) {
        return other.shape == ControlShape::Vector && other.Overlaps(control);
    };
    const std::span<const Control> pad = ControlLayout::Of(DeviceKind::Gamepad);
    const auto stick = std::ranges::find_if(pad, isStick);
    return stick == pad.end() ? nullptr : &*stick;
}

// Where the stick stands when that part of it has the value.
Vec2 PositionFor(const Control& part, const Control& stick, Vec2 value) {
    if (&part == &stick)
        return value;
    // A half of a stick gives its amount in x, and its sign turns that into a direction: 0.7 on a
    // half with sign -1 in the stick's second slot becomes (0, -0.7).
    const float amount = value.x * part.sign;
    return part.slot == stick.slot ? Vec2(amount, 0.0f) : Vec2(0.0f, amount);
}

void MoveControl(const Control& control, Vec2 value, double time) {
    if (const Control* stick = StickOf(control)) {
        MoveStick(*stick, PositionFor(control, *stick, value), time);
    } else if (IsTrigger(control)) {
        MoveTrigger(control, value.x, time);
    } else {
        Input::Queue({VirtualPlayer::Device(control.kind), &control}, value, time);
    }
}

void Move(const Binding& binding, Vec2 value, double time) {
    const auto isMoved = [&](const Binding::Part& part) { return ShareOf(part.role, value) != Vec2(0.0f); };
    for (const Binding::Part& part : binding.Parts()) {
        // The two halves of a stick are one axis: the half at rest must not undo the one that is moved.
        const auto movesSameAxis = [&](const Binding::Part& other) {
            return other.control && isMoved(other) && other.control->Overlaps(*part.control);
        };
        // The test for null comes first because `movesSameAxis` dereferences the part's control.
        // With a value of zero no part is moved, so none is skipped and the whole binding returns
        // to rest.
        if (!part.control || (!isMoved(part) && std::ranges::any_of(binding.Parts(), movesSameAxis)))
            continue;
        MoveControl(*part.control, ShareOf(part.role, value), time);
    }
}

void TakeBackRelease(const Binding& binding) {
    // `Press` queues its release ahead of time. Without this, a tap of 0.1 s followed by `SetAxis`
    // after 0.05 s would let go of the new position halfway through.
    for (const Binding::Part& part : binding.Parts())
        if (part.control)
            Input::Unqueue({VirtualPlayer::Device(part.control->kind), part.control});
}

} // namespace

InputAction& VirtualPlayer::FindAction(std::string_view name) {
    const size_t slash = name.find('/');
    const bool namesMap = slash != std::string_view::npos;
    InputAction* found = nullptr;
    // The search goes on after a hit, so that a second action of that name throws instead of the
    // first being taken silently.
    for (const Ref<ActionSet>& set : Input::ActionSets()) {
        for (const auto& map : set->Maps()) {
            InputAction* action = map->Find(namesMap ? name.substr(slash + 1) : name);
            if (!action || (namesMap && map->Name() != name.substr(0, slash)))
                continue;
            if (found)
                throw std::invalid_argument("Several maps have that action: write " + found->Map().Name() + "/" +
                                            found->Name() + " or " + map->Name() + "/" + action->Name());
            found = action;
        }
    }
    if (!found)
        throw std::invalid_argument("There is no action \"" + std::string(name) + "\"");
    return *found;
}

void VirtualPlayer::Press(std::string_view action, float seconds, std::optional<DeviceKind> kind) {
    const Binding& binding = BindingOn(FindAction(action), kind);
    TakeBackRelease(binding);
    Move(binding, Vec2(0.0f), Input::Time()); // an earlier press may still be down
    // All three moves are queued at once, the last with a time still to come, so the call doesn't
    // wait. On a binding made of directions, (1, 0) moves the `Right` parts and any modifier.
    Move(binding, Vec2(1.0f, 0.0f), Input::Time());
    Move(binding, Vec2(0.0f), Input::Time() + seconds);
}

void VirtualPlayer::SetAxis(std::string_view action, Vec2 value, std::optional<DeviceKind> kind) {
    const Binding& binding = BindingOn(FindAction(action), kind);
    TakeBackRelease(binding);
    Move(binding, value, Input::Time());
}

void VirtualPlayer::Touch(int finger, Vec2 position) {
    // `Device` runs before `Move`, so the fingers are reset for a new screen before this one is
    // put down.
    s_Fingers.Move(Device(DeviceKind::Touchscreen), finger, position);
}

void VirtualPlayer::Lift(int finger) {
    if (!s_Fingers.Lift(Device(DeviceKind::Touchscreen), finger))
        throw std::invalid_argument("That finger is not on the screen");
}

bool VirtualPlayer::IsTouching(int finger) {
    // Looks at the slot itself, since calling `Device` would plug in a touchscreen merely to
    // answer.
    return s_Devices[size_t(DeviceKind::Touchscreen)] && s_Fingers.IsDown(finger);
}

Ref<InputDevice> VirtualPlayer::Device(DeviceKind kind) {
    Ref<InputDevice>& device = s_Devices[static_cast<size_t>(kind)];
    if (!device && kind == DeviceKind::Touchscreen)
        s_Fingers = {};
    if (device)
        return device;
    // The slot must be filled before the loop below: `MoveControl` calls `Device` again for the
    // same kind and has to find it there.
    device = Input::AddDevice({.kind = kind, .product = "Virtual player"});
    // Only whole sticks and triggers are moved, as a half would just move its stick again. Zero
    // becomes (-0.16, 0.12) for a stick and 0.1 for a trigger on the way.
    for (const Control& control : ControlLayout::Of(kind)) // a pad says at once where it rests
        if (IsTrigger(control) || StickOf(control) == &control)
            MoveControl(control, Vec2(0.0f), Input::Time());
    return device;
}

} // namespace engine
