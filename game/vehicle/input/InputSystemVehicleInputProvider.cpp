/*
 * Feeds the vehicle from one shared set of input actions, which each new provider replaces with
 * its own. Pedals, steering and handbrake are polled once a frame into fields. Held buttons take
 * their changes from action events and are then looked at in OnFrame, while the one-shot commands
 * ask the action directly whether it was performed in this frame. Whether input is enabled is
 * static too and outlasts a single provider.
 */
#include "game/vehicle/input/InputSystemVehicleInputProvider.h"

#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Shutdown.h"

namespace game {

DESCRIBE(InputSystemVehicleInputProvider) {
    BASE(InputProvider);
    FIELD(mouseInput);
    OPERATION(InputEnabled);
    OPERATION(Throttle);
    OPERATION(Brakes);
    OPERATION(Steering);
    OPERATION(Handbrake);
    OPERATION(Horn);
}

STARTUP_HOOK(BeforeFirstScene, InputSystemVehicleInputProvider::ResetStaticState);

void InputSystemVehicleInputProvider::SetInputEnabled(bool inputEnabled) {
    // Remembered even when there are no actions yet; OnCreate reads it to decide whether new ones
    // start enabled.
    s_InputEnabled = inputEnabled;
    if (vehicleInputActions)
        inputEnabled ? vehicleInputActions->Enable() : vehicleInputActions->Disable();
}

void InputSystemVehicleInputProvider::DisposeCurrentActions() {
    // Moving the pointer out first leaves the shared one empty while Dispose runs, and makes a
    // second call do nothing.
    if (const auto actions = std::move(vehicleInputActions))
        actions->Dispose();
}

void InputSystemVehicleInputProvider::ResetStaticState() {
    DisposeCurrentActions();
    s_InputEnabled = true;
    Shutdown::SceneGone.Subscribe(&DisposeCurrentActions);
}

int InputSystemVehicleInputProvider::ShiftInto() const {
    const auto held = std::ranges::find(_shiftIntoHeld, true, &HeldButton::isSeenDown);
    // The first entry stands for -1, so entry 0 gives -1, entry 1 gives 0 and entry 4 gives 3. If
    // several are held, the lowest wins.
    return held == _shiftIntoHeld.end() ? VehicleInputStates::k_NoShiftRequest : int(held - _shiftIntoHeld.begin()) - 1;
}

bool InputSystemVehicleInputProvider::EngineStartStop() const {
    return vehicleInputActions && vehicleInputActions->VehicleControls.EngineStartStop.WasPerformedThisFrame();
}

bool InputSystemVehicleInputProvider::LowBeamLights() const {
    return vehicleInputActions && vehicleInputActions->VehicleControls.LowBeamLights.WasPerformedThisFrame();
}

bool InputSystemVehicleInputProvider::TrailerAttachDetach() const {
    return vehicleInputActions && vehicleInputActions->VehicleControls.TrailerAttachDetach.WasPerformedThisFrame();
}

void InputSystemVehicleInputProvider::SetupGearShiftInput(InputAction& gearShiftAction, int index) {
    // An index outside the array throws.
    FollowHeldState(gearShiftAction, _shiftIntoHeld.at(index));
}

void InputSystemVehicleInputProvider::OnCreate() {
    InputProvider::OnCreate();
    DisposeCurrentActions();
    vehicleInputActions = std::make_unique<VehicleInputActions>();
    // Runs before the actions are enabled, so they start with the changes already made.
    if (ConfigureActions)
        ConfigureActions(*vehicleInputActions);
    if (s_InputEnabled)
        vehicleInputActions->Enable();

    auto& controls = vehicleInputActions->VehicleControls;
    FollowHeldState(controls.Horn, _horn);
    FollowHeldState(controls.PrimarySkill, _primarySkill);
    FollowHeldState(controls.SecondarySkill, _secondarySkill);
    FollowHeldState(controls.TertiarySkill, _tertiarySkill);
}

void InputSystemVehicleInputProvider::OnFrame() {
    if (!vehicleInputActions)
        return;
    const auto& controls = vehicleInputActions->VehicleControls;
    if (mouseInput) {
        const Vec2 share = Input::Pointer().position / Vec2(Screen::Width(), Screen::Height());
        // Maps the screen to -1..1 with 0 at the centre. A pointer at 75% of the width steers 0.5;
        // at 25% of the height it gives -0.5, which means brakes 0.5 and no throttle. The clamp
        // covers a pointer outside the window.
        const Vec2 fromCenter = glm::clamp(2.0f * share - 1.0f, -1.0f, 1.0f);
        _throttle = std::max(0.0f, fromCenter.y);
        _brakes = std::max(0.0f, -fromCenter.y);
        _steering = fromCenter.x;
    } else {
        _throttle = controls.Throttle.Value();
        _brakes = controls.Brakes.Value();
        _steering = controls.Steering.Value();
    }
    _handbrake = controls.Handbrake.Value();
    for (HeldButton* button : {&_horn, &_primarySkill, &_secondarySkill, &_tertiarySkill})
        button->Look();
    for (HeldButton& button : _shiftIntoHeld)
        button.Look();
}

void InputSystemVehicleInputProvider::OnDestroy() {
    InputProvider::OnDestroy();
    // No more frames will refresh these, so a pedal held at the end would otherwise keep its
    // value.
    _throttle = _brakes = _steering = _handbrake = 0;
}

// Both callbacks keep a reference to the button, so it must stay at its address as long as they
// can be called.
void InputSystemVehicleInputProvider::FollowHeldState(InputAction& action, HeldButton& button) {
    action.started.Subscribe(this, [&button](InputAction&) { button.isDown = button.hasMoved = true; });
    action.canceled.Subscribe(this, [&button](InputAction& ended) {
        button.isDown = false;
        // Also overwrites the true from the start of the press, so a press cut off by disabling
        // leaves no trace in either flag.
        button.hasMoved = ended.IsEnabled(); // a press that ends the driving is none of the truck's
    });
}

} // namespace game
