/*
 * Keeps at most one input context live, with muting, holds and a guard for held buttons on top.
 * Setting, going back, holding and releasing all go through TurnSelectedActiveInput, which records
 * the context and, unless muted, has SwitchMaps turn its map on or off. The stack remembers the
 * contexts to return to, and a hold takes precedence over it until released. No map can switch
 * until Initialization has built the action set.
 */
#include "game/input/InputController.h"

#include "engine/console/ConsoleWindow.h"
#include "engine/input/Input.h"
#include "engine/platform/Shutdown.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/CursorHider.h"
#include "game/input/HeldButtonGuard.h"
#include "game/input/InputDiagnostics.h"
#include "game/input/KeyboardRemap.h"
#include "game/input/SwitchButtonRemap.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/input/InputSystemVehicleInputProvider.h"

namespace game {
namespace {

using VehicleProvider = InputSystemVehicleInputProvider;

struct Context {
    InputType type;
    std::string_view map;
    // What the context should be, not what its map is: while input is muted this can be true with
    // the map off.
    bool isOn = false;
};

struct State {
    std::unique_ptr<InputActionsWrapper> actions;
    // None has no entry, so making None active turns all of these off.
    std::array<Context, 7> contexts = {{{InputType::Gameplay, "DrivingInput"},
                                        {InputType::Packing, "PackingInput"},
                                        {InputType::Menu, "MenuInput"},
                                        {InputType::Dialogue, "DialogueInput"},
                                        {InputType::Garage, "GarageInput"},
                                        {InputType::Popup, "PopupInput"},
                                        {InputType::BrightnessSetup, "BrightnessSetupInput"}}};
    std::vector<InputType> stack;
    std::vector<std::pair<const InputHold*, InputType>> holds;
    InputType activeInput = InputType::None;
    int transitionDepth = 0;
};

// Besides its depth, what was on without a context when it began.
struct Mute {
    int depth = 0;
    std::vector<Ref<ActionMap>> maps;
    bool vehicleInput = false;
};

PerRun<State, InputController> s_State;
PerRun<Mute, InputController> s_Mute;
PerRun<HeldButtonGuard, InputController> s_Guard;
bool s_IsDebugInputInitialized = false;

bool IsOn(InputType type) {
    return std::ranges::any_of(s_State.contexts, [&](const Context& each) { return each.type == type && each.isOn; });
}

void SwitchVehicleInput(bool on) {
    VehicleProvider::SetInputEnabled(on);
    if (const Ref<VehicleInputActions> actions = InputController::VehicleInput(); actions && on)
        s_Guard.EnableIgnoringHeld(actions->VehicleControls);
}

// Gameplay needs two switches, its own map and the vehicle's input. Without an action set neither
// is touched.
void SwitchMaps(const Context& context, bool on) {
    if (!s_State.actions)
        return;
    ActionMap& map = s_State.actions->Map(context.map);
    on ? s_Guard.EnableIgnoringHeld(map) : map.Disable();
    if (context.type == InputType::Gameplay)
        SwitchVehicleInput(on);
}

// Contexts that are already as wanted are skipped, so choosing the live one again touches no map.
// While muted only isOn changes, and UnmuteCurrent switches the maps from it. Listeners hear of a
// change after the loop, and not when the active type stays the same.
void TurnSelectedActiveInput(InputType active) {
    for (Context& context : s_State.contexts) {
        const bool on = context.type == active;
        if (on == context.isOn)
            continue;
        if (s_Mute.depth == 0)
            SwitchMaps(context, on);
        context.isOn = on;
    }
    if (std::exchange(s_State.activeInput, active) != active)
        InputController::ActiveInputChanged.Raise(active);
}

} // namespace

DESCRIBE(InputController) {
    BASE(Component);
    STATE(IsFadeInProgress);
    OPERATION(SetCurrentInput);
    OPERATION(BackToPreviousInput);
    OPERATION(ClearInput);
    OPERATION(ActiveInput);
    OPERATION(IsDrivingInputActive);
    OPERATION(MuteCurrent);
    OPERATION(UnmuteCurrent);
    OPERATION(IsInputTransitionInProgress);
    OPERATION(LastDetectedDevice);
    OPERATION(IsPlayStationGamepad);
    OPERATION(UseTouchLayout);
    OPERATION(ForceDetectedDevice);
}

STARTUP_HOOK(Registration, InputController::ResetStaticState);

// Setting Gameplay and then Menu leaves the stack at Gameplay, Menu, with Menu live. During a hold
// the type is pushed but not made live, so it waits for the release; None gets through even then
// and is not pushed.
void InputController::SetCurrentInput(InputType inputType) {
    if (IsOn(inputType))
        return;
    if (s_State.holds.empty() || inputType == InputType::None)
        TurnSelectedActiveInput(inputType);
    if (inputType != InputType::None)
        s_State.stack.push_back(inputType);
}

// From Gameplay, Menu the pop leaves Gameplay, which goes live. During a hold the stack still
// shrinks, but the last hold's type stays live. If the stack ends up empty, an error is logged and
// the live context is left as it was.
void InputController::BackToPreviousInput(bool skipTakingInputFromStack) {
    std::vector<InputType>& stack = s_State.stack;
    if (!skipTakingInputFromStack && !stack.empty())
        stack.pop_back();
    if (stack.empty())
        Log::Error("No input found on stack! Critical issue.");
    else if (stack.back() == InputType::None)
        Log::Error("'InputType.None' has been found on stack! Critical issue");
    else
        TurnSelectedActiveInput(s_State.holds.empty() ? stack.back() : s_State.holds.back().second);
}

// The last hold is the one in force. A hold of None doesn't displace another's: while one owner
// holds Popup, a second owner's None goes to the front and Popup stays live. When the first owner
// releases, None is last and no context is live.
void InputController::Hold(const InputHold* owner, InputType inputType) {
    auto& holds = s_State.holds;
    std::erase_if(holds, [owner](const auto& hold) { return hold.first == owner; }); // it will give back only once
    const bool isLast = inputType != InputType::None || holds.empty();
    holds.insert(isLast ? holds.end() : holds.begin(), {owner, inputType});
    if (!isLast)
        return;
    ClearInput(); // it is another one's now, also if it is the same
    TurnSelectedActiveInput(inputType);
}

void InputController::Release(const InputHold* owner) {
    auto& holds = s_State.holds;
    const auto hold = std::ranges::find(holds, owner, &std::pair<const InputHold*, InputType>::first);
    if (hold == holds.end())
        return;
    // Worked out before the erase, which invalidates the iterator. Giving back a hold that isn't
    // the last leaves the live context alone.
    const bool wasLast = hold + 1 == holds.end();
    holds.erase(hold);
    if (!wasLast)
        return;
    // TurnSelectedActiveInput skips a context that is already on. Clearing first makes even the
    // same one go off and on, so buttons still down are ignored until released.
    ClearInput();
    if (!holds.empty())
        TurnSelectedActiveInput(holds.back().second);
    else if (!s_State.stack.empty())
        TurnSelectedActiveInput(s_State.stack.back());
}

void InputController::ClearInput() {
    TurnSelectedActiveInput(InputType::None);
}

InputType InputController::ActiveInput() {
    return s_State.activeInput;
}

bool InputController::IsDrivingInputActive() {
    return s_Mute.depth == 0 && IsOn(InputType::Gameplay);
}

// Off comes before on, so buttons that are down pass through the guard and need a new press.
void InputController::RenewCurrent() {
    for (const Context& context : s_State.contexts)
        for (const bool on : {false, true})
            if (context.isOn && s_Mute.depth == 0)
                SwitchMaps(context, on);
}

void InputController::MuteCurrent() {
    if (s_Mute.depth++ > 0)
        return;
    // Noted only if it was on without Gameplay; with Gameplay live, UnmuteCurrent brings it back
    // through SwitchMaps.
    s_Mute.vehicleInput = VehicleProvider::InputEnabled() && !IsOn(InputType::Gameplay);
    if (s_State.actions) {
        for (const Context& context : s_State.contexts)
            if (ActionMap& map = s_State.actions->Map(context.map); map.IsEnabled() && !context.isOn)
                s_Mute.maps.emplace_back(&map);
        s_State.actions->Disable();
    }
    if (VehicleProvider::InputEnabled())
        SwitchVehicleInput(false);
    InputMutedChanged.Raise(true);
}

// Two mutes need two unmutes, and a surplus one does nothing. Contexts are read as they are now:
// if Popup replaced Menu while muted, Popup's map comes on. What MuteCurrent noted besides them is
// restored after that.
void InputController::UnmuteCurrent() {
    if (s_Mute.depth == 0 || --s_Mute.depth > 0)
        return;
    const Mute mute = std::exchange<Mute>(s_Mute, {});
    for (const Context& context : s_State.contexts)
        if (context.isOn)
            SwitchMaps(context, true);
    for (const Ref<ActionMap>& map : mute.maps)
        if (map)
            s_Guard.EnableIgnoringHeld(*map);
    if (mute.vehicleInput)
        SwitchVehicleInput(true);
    InputMutedChanged.Raise(false);
}

void InputController::BeginInputTransition() {
    ++s_State.transitionDepth;
}

// From a depth of 2 the first end is silent; the second reaches 0 and raises the event.
void InputController::EndInputTransition() {
    if (s_State.transitionDepth == 0)
        Log::Error("EndInputTransition called without a matching BeginInputTransition!");
    else if (--s_State.transitionDepth == 0)
        OnInputTransitionsFinished.Raise();
}

bool InputController::IsInputTransitionInProgress() {
    return s_State.transitionDepth > 0;
}

Ref<InputActionsWrapper> InputController::InputActions() {
    return s_State.actions.get();
}

Ref<VehicleInputActions> InputController::VehicleInput() {
    return VehicleProvider::SharedActions();
}

void InputController::UpdateTouchOverlayVisibility(Ref<Object> root, bool ownerVisible) {
    if (root)
        root->SetActive(ownerVisible && !IsFadeInProgress && !TutorialManager::IsGateActive() && UseTouchLayout());
}

void InputController::ConfigureBindings(ActionSet& actions) {
    KeyboardRemap::Apply(actions);
    SwitchButtonRemap::Apply(actions);
}

void InputController::ResetStaticState() {
    RunStatic::ResetAllOf<InputController>();
    VehicleProvider::ConfigureActions = &ConfigureBindings;
    // A fresh State frees the action set and drops the stack, the holds and the transition depth.
    Shutdown::SceneGone.Subscribe([] { s_State = State(); });
}

void InputController::OnCreate() {
    Core::GameInitializer::Register(Core::InitLayer::Input, &Initialization);
    if (!Get<VehicleProvider>())
        GetObject().Add<VehicleProvider>();
    HookNotifications();
    // Each instance passes here, but the handlers are static; the flag keeps them from being
    // subscribed again.
    if (!std::exchange(s_IsDebugInputInitialized, true)) {
        ConsoleWindow::Shown.Subscribe(&OnLogWindowShown);
        ConsoleWindow::Hidden.Subscribe(&OnLogWindowHidden);
        ConsoleWindow::Destroyed.Subscribe(&OnClearEvents);
    }
}

void InputController::Initialization() {
    s_State = {.actions = std::make_unique<InputActionsWrapper>()};
    ConfigureBindings(*s_State.actions);
}

void InputController::OnFirstFrame() {
    DetectInitialDevice();
}

void InputController::OnFrame() {
    ResolveDetectedDevice();
    s_Guard.ReleaseActionsHeldOnEnable();
    UpdateCameraOffset();
}

void InputController::UpdateCameraOffset() {
    // Compared with squared lengths, which saves a root: 1e-10 stands for a length of 1e-5.
    constexpr float k_RestSquared = 1e-10f;
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (!s_State.actions || !IsDrivingInputActive() || !camera)
        return;
    if (DrivingInput().CameraOffsetReset.WasPressedThisFrame())
        camera->ResetUserOffsetFromInput();
    if (const Vec2 offset = DrivingInput().CameraOffset.Vector(); glm::dot(offset, offset) >= k_RestSquared)
        camera->ApplyUserOffsetInput(offset, Clock::FrameTime());
    if (const Vec2 drag = DrivingInput().CameraOffsetDelta.Vector(); glm::dot(drag, drag) >= k_RestSquared)
        camera->ApplyUserOffsetDrag(drag);
}

void InputController::OnApplicationFocus(bool focused) {
    InputDiagnostics::LogFocus(focused);
}

void InputController::OnDestroy() {
    // Comes before Dispose, so the live map is switched off and listeners are told while the set
    // is still usable.
    ClearInput();
    s_State.holds.clear(); // their owners go with the scene
    VehicleProvider::DisposeCurrentActions();
    if (s_State.actions)
        s_State.actions->Dispose();
}

void InputController::OnApplicationQuit() {
    OnClearEvents();
    UnhookNotifications();
}

void InputController::OnLogWindowShown() {
    // Leaves the stack alone, so OnLogWindowHidden can make its top live again without popping.
    ClearInput();
    Core::CursorHider::SetPointerAllowed(true);
}

void InputController::OnLogWindowHidden() {
    if (!s_State.stack.empty()) // as it is before the title
        BackToPreviousInput(true);
    Core::CursorHider::RestorePlatformDefault();
}

void InputController::OnClearEvents() {
    ConsoleWindow::Shown.Unsubscribe(&OnLogWindowShown);
    ConsoleWindow::Hidden.Unsubscribe(&OnLogWindowHidden);
    ConsoleWindow::Destroyed.Unsubscribe(&OnClearEvents);
    // Lets a later OnCreate subscribe to the console window again.
    s_IsDebugInputInitialized = false;
}

} // namespace game
