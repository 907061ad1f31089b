/*
 * Collects presses from input actions as they arrive and plays them to the pointers once a frame,
 * in Update. After the presses come the movement, the scrolling and at last the submitting of the
 * selected control, so each sees what the steps before it have changed. All state lives between
 * Start and Stop; Update and IsAnyDown need it to be there.
 */
#include "engine/canvas/pointer/Pointers.h"

#include "engine/canvas/pointer/Pointer.h"
#include "engine/canvas/widgets/Selectable.h"
#include "engine/canvas/widgets/Selection.h"
#include "engine/input/ActionSet.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

// A pointer and the controls that move it.
struct Source {
    Pointer pointer;
    const Control* press;
    const Control* position;
};

// Kept until all of the frame's input has arrived, so that a press and a release in one frame still click.
struct PressChange {
    // Index into the sources.
    size_t source;
    bool isDown;
    Vec2 position;
};

struct State {
    ActionSet actions;
    bool areHeard = true;
    std::vector<Source> sources;
    std::vector<PressChange> changes;
    std::vector<Pointer::PressedSpot> pressedSpots;
    Ref<Selectable> submitted;
};

std::unique_ptr<State> s_State;

void OnPressChanged(InputAction& action) {
    const DeviceControl& changed = action.ActiveControl();
    const auto source = std::ranges::find(s_State->sources, changed.control, &Source::press);
    // The position is read now, since by Update the pointer may have moved on from where it was
    // pressed.
    s_State->changes.push_back({size_t(source - s_State->sources.begin()), changed.device->IsPressed(*source->press),
                                changed.device->Read(*source->position)});
}

// Heard before any screen hears the same press, so a control which that press selects is not also submitted.
void OnSubmit(InputAction&) {
    s_State->submitted = Selection::Navigates() ? Selection::Current() : nullptr;
}

// Binding and source are added together, because OnPressChanged counts on finding a source for
// every control that the action hears.
void AddSource(InputAction& action, int id, const std::string& press, const std::string& position) {
    action.Bindings().push_back(Binding::ToControl(press));
    s_State->sources.push_back({Pointer(id), &ControlLayout::Get(press), &ControlLayout::Get(position)});
}

} // namespace

bool Pointers::IsAnyDown() {
    return std::ranges::any_of(s_State->sources, [](const Source& source) { return source.pointer.IsDown(); });
}

// Does nothing before Start or if nothing changes. Whatever is down is released off the screen, so
// that the pressed object gets its up but no click.
void Pointers::SetHeard(bool areHeard) {
    constexpr Vec2 k_Nowhere(-1);
    if (!s_State || std::exchange(s_State->areHeard, areHeard) == areHeard)
        return;
    for (const auto& map : s_State->actions.Maps())
        areHeard ? map->Enable() : map->Disable();
    // Changes still waiting would otherwise be played when the pointers are heard again.
    s_State->changes.clear();
    for (Source& source : s_State->sources)
        if (source.pointer.IsDown())
            source.pointer.Release(k_Nowhere);
}

void Pointers::Start() {
    s_State = std::make_unique<State>();
    ActionMap& map = s_State->actions.AddMap("Canvas");
    InputAction& click = map.Add("CanvasClick", ActionType::PassThrough);
    // The mouse must come first: Update sends the scrolling to the front source.
    AddSource(click, PointerEvent::k_Mouse, "<Mouse>/leftButton", "<Mouse>/position");
    InputAction& touch = map.Add("CanvasTouch", ActionType::PassThrough);
    for (int slot = 0; slot < k_TouchSlots; ++slot) {
        const std::string path = "<Touchscreen>/touch" + std::to_string(slot);
        AddSource(touch, Fingers::IdOf(slot), path + "/press", path + "/position");
    }
    InputAction& submit = map.Add("CanvasSubmit", ActionType::Button);
    submit.Bindings() = {Binding::ToControl("<Gamepad>/{Submit}"), Binding::ToControl("<Keyboard>/enter")};

    click.performed.Subscribe(OnPressChanged);
    touch.performed.Subscribe(OnPressChanged);
    submit.performed.Subscribe(OnSubmit);
    for (InputAction* action : {&click, &touch, &submit})
        action->Enable();
}

void Pointers::Update() {
    if (!s_State->areHeard)
        return;
    // A handler may call SetHeard, which clears the list; so the loop goes by index, asks for the
    // size each time and works on a copy of the entry.
    for (size_t i = 0; i < s_State->changes.size(); ++i) {
        const auto [source, isDown, position] = s_State->changes[i];
        Pointer& pointer = s_State->sources[source].pointer;
        // Skips a change that brings nothing new, such as the release of a finger that SetHeard
        // has already let go.
        if (isDown != pointer.IsDown())
            isDown ? pointer.Press(position, s_State->pressedSpots) : pointer.Release(position);
    }
    s_State->changes.clear();

    // Fingers are followed only while down; the mouse always, as it hovers without a press.
    for (Source& source : s_State->sources)
        if (source.pointer.IsDown() || source.press->kind == DeviceKind::Mouse)
            if (const Ref<InputDevice> device = Input::Current(source.press->kind))
                source.pointer.MoveTo(device->Read(*source.position));
    if (const Vec2 notches = Input::Pointer().scroll; notches != Vec2(0))
        s_State->sources.front().pointer.Scroll(notches);

    // Taken out in every heard frame, so it never waits for a later one. A press played above may
    // have cleared the selection, and then nothing is submitted.
    const Ref<Selectable> control = std::exchange(s_State->submitted, nullptr);
    if (control && control == Selection::Current() && control->takesSubmit)
        control->Guarded("Submit", [&] { control->Submit(); });
}

void Pointers::Stop() {
    s_State.reset();
    Selection::Reset();
}

} // namespace engine
