// The input hub: which context is live, muting, and which kind of device the player holds. Its state is static and
// outlasts a scene; each scene's instance sets it up anew and does its work in the frame.
#pragma once

#include "game/input/DeviceDetection.h"
#include "game/input/InputActionsWrapper.h"
#include "game/input/InputType.h"

namespace game {

class InputHold;
class VehicleInputActions;

class InputController : public Component, public DeviceDetection {
    DESCRIBED(InputController)

    static inline PerRun<Event<InputType>, InputController> ActiveInputChanged;
    static inline PerRun<Event<bool>, InputController> InputMutedChanged;
    static inline PerRun<Event<>, InputController> OnInputTransitionsFinished;

    // Written by the screen fade.
    static inline PerRun<bool, InputController> IsFadeInProgress = false;

    // Makes it the only live context and pushes it, unless it is live already. None is `ClearInput`.
    static void SetCurrentInput(InputType inputType);
    // Pops, unless told to skip that, and makes the top of the stack live.
    static void BackToPreviousInput(bool skipTakingInputFromStack = false);
    // No context is live afterwards; the stack stays.
    static void ClearInput();
    // For `InputHold`.
    static void Hold(const InputHold* owner, InputType inputType);
    static void Release(const InputHold* owner);
    static InputType ActiveInput();
    static bool IsDrivingInputActive();

    // For a screen whose buttons do something else from now on, as if another had come.
    static void RenewCurrent();

    // These nest. While muted, contexts can change, but their maps wait for the last unmute.
    static void MuteCurrent();
    static void UnmuteCurrent();

    // These nest.
    static void BeginInputTransition();
    static void EndInputTransition();
    static bool IsInputTransitionInProgress();

    // None before the first scene's layer Input; the accessors of its maps throw then.
    static Ref<InputActionsWrapper> InputActions();
    static auto& DrivingInput() { return InputActions()->DrivingInput; }
    static auto& PackingInput() { return InputActions()->PackingInput; }
    static auto& MenuInput() { return InputActions()->MenuInput; }
    static auto& DialogueInput() { return InputActions()->DialogueInput; }
    static auto& GarageInput() { return InputActions()->GarageInput; }
    static auto& PopupInput() { return InputActions()->PopupInput; }
    static auto& BrightnessSetupInput() { return InputActions()->BrightnessSetupInput; }
    static Ref<VehicleInputActions> VehicleInput();

    // Shows a screen's touch controls exactly while they can be used.
    static void UpdateTouchOverlayVisibility(Ref<Object> root, bool ownerVisible);

    static void ConfigureBindings(ActionSet& actions);
    static void ResetStaticState();

private:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationFocus(bool focused) override;
    void OnDestroy() override;
    void OnApplicationQuit() override;

    static void Initialization();
    static void UpdateCameraOffset();

    static void OnLogWindowShown();
    static void OnLogWindowHidden();
    static void OnClearEvents();
};

} // namespace game
