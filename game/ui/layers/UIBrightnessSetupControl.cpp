/*
 * Runs a screen with one slider that sets the brightness. Init wires the slider and the button and
 * hides the screen; Show loads the current brightness, takes the controls and fades in. Keys and
 * pointer both change the slider, and its change handler applies the value and plays the sound.
 * Confirm records that the setup is done and fades out, after which Hide returns the controls and
 * calls back. TakesInput is true only between Show and Confirm, and guards the handlers against
 * late or early events.
 */
#include "game/ui/layers/UIBrightnessSetupControl.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Selection.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/console/Console.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/settings/BrightnessController.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/input/InputController.h"
#include "game/localisation/TranslatedText.h"

namespace game {

DESCRIBE(UIBrightnessSetupControl) {
    BASE(Component);
    FIELD(m_CanvasGroup);
    FIELD(m_Slider);
    FIELD(m_ConfirmButton);
    FIELD(m_ConfirmLabel);
    FIELD(m_FadeTime);
    FIELD(m_RepeatDelay);
    FIELD(m_RepeatInterval);
    FIELD(m_SkipSetup);
    OPERATION(IsShown);
    OPERATION(BeginStep);
    OPERATION(ResetToDefault);
    OPERATION(Confirm);
}

// Only deletes the stored mark that ShouldShow looks for; it doesn't open the screen by itself.
CONSOLE_COMMAND("Brightness.ResetSetup", "", "Shows the first-run brightness setup again on the next title screen") {
    UIBrightnessSetupControl::DebugResetSetup();
}

void UIBrightnessSetupControl::Init() {
    m_Slider->wholeNumbers = true;
    m_Slider->SetRange(MinStep, MaxStep);
    m_Slider->onValueChanged.Subscribe(this, &UIBrightnessSetupControl::OnSliderChanged);
    m_ConfirmButton->onClick.Subscribe(this, &UIBrightnessSetupControl::Confirm);
    InputController::DetectedDeviceChanged.Subscribe(this, [this](auto) { UpdateConfirmLabel(); });
    GetObject().SetActive(false);
}

bool UIBrightnessSetupControl::ShouldShow() const {
    // An Android build that runs on a PC is treated as a PC here, so it can still get the screen.
    const bool isMobileDevice = Platform::IsMobile() && !BuildMode::IsAndroidOnPC();
    return !m_SkipSetup && !isMobileDevice && !Prefs::Has(SetupDoneKey);
}

void UIBrightnessSetupControl::Show(Delegate<void()> onClosed) {
    m_OnClosed = std::move(onClosed);
    m_IsShown = true;
    m_IsClosing = false;
    m_RepeatDirection = 0;
    // Set without notice, so that opening the screen neither writes the brightness back nor plays
    // the slider's sound. A brightness of 14 puts the slider on step 7.
    m_Slider->SetValueWithoutNotice(float(BrightnessController::Brightness()) / BrightnessPerStep);
    UpdateConfirmLabel();

    GetObject().SetActive(true);
    Selection::Clear();
    m_Controls.Take(InputType::BrightnessSetup);
    SubscribeInput();
    // Confirm has switched these off if the screen was shown before.
    m_CanvasGroup->interactable = m_CanvasGroup->blocksPointer = true;
    m_CanvasGroup->alpha = 0;
    FadeTo(1);
}

// Steps once and starts the timer with the longer first delay. With the default times, a key held
// for one second gives about nine steps: one at once, one at 0.4 s, then one every 0.08 s.
void UIBrightnessSetupControl::BeginStep(int direction) {
    if (!TakesInput())
        return;
    SetValue(RoundToInt(m_Slider->Value()) + direction);
    m_RepeatDirection = direction;
    m_RepeatTimer = m_RepeatDelay;
}

void UIBrightnessSetupControl::ResetToDefault() {
    if (TakesInput())
        SetValue(DefaultStep);
}

void UIBrightnessSetupControl::Confirm() {
    if (!TakesInput())
        return;
    // From here TakesInput is false, so a second press during the fade can't confirm again or move
    // the slider.
    m_IsClosing = true;
    // Saved before the fade, so that quitting while it runs doesn't bring the screen back.
    Prefs::SetInt(SetupDoneKey, 1);
    SaveSlot::SavePrefs();
    AudioManager::Play(&GameAudioSettings::UIConfirmButton);
    m_Input.Clear();
    m_CanvasGroup->interactable = m_CanvasGroup->blocksPointer = false;
    FadeTo(0).OnComplete([this] { Hide(); });
}

void UIBrightnessSetupControl::DebugResetSetup() {
    Prefs::Delete(SetupDoneKey);
    SaveSlot::SavePrefs();
}

void UIBrightnessSetupControl::OnFrame() {
    if (!TakesInput() || m_RepeatDirection == 0)
        return;
    auto& input = InputController::BrightnessSetupInput();
    // Only the key of the latest direction is watched. Pressing the other one goes through
    // BeginStep, which replaces the direction and restarts the delay.
    if (!(m_RepeatDirection < 0 ? input.Decrease : input.Increase).IsPressed()) {
        m_RepeatDirection = 0;
    } else if ((m_RepeatTimer -= Clock::UnscaledFrameTime()) <= 0) {
        // Starts afresh instead of carrying over the time that was overshot, so a long frame
        // yields one step and not a burst.
        m_RepeatTimer = m_RepeatInterval;
        SetValue(RoundToInt(m_Slider->Value()) + m_RepeatDirection);
    }
}

void UIBrightnessSetupControl::OnDestroy() {
    // The flag is static and would outlast a screen that is destroyed before Hide has run.
    AudioManager::HoldMusicAutoPlay = false;
}

void UIBrightnessSetupControl::SubscribeInput() {
    // Clearing first keeps a repeated Show from adding each handler twice, which would move two
    // steps for one press.
    m_Input.Clear();
    auto& input = InputController::BrightnessSetupInput();
    m_Input.Add(input.Decrease, this, [](auto* screen) { screen->BeginStep(-1); });
    m_Input.Add(input.Increase, this, [](auto* screen) { screen->BeginStep(1); });
    m_Input.Add(input.ResetToDefault, this, [](auto* screen) { screen->ResetToDefault(); });
    m_Input.Add(input.Accept, this, [](auto* screen) { screen->Confirm(); });
}

void UIBrightnessSetupControl::SetValue(int step) {
    if (TakesInput())
        m_Slider->SetValue(float(step));
}

void UIBrightnessSetupControl::OnSliderChanged(float value) {
    if (!TakesInput())
        return;
    // Passes a share from 0 to 1, so step 5 becomes 0.5. Show reads the brightness back on another
    // scale, with two units to a step.
    Core::GameSetup::SetBrightnessValue(value / MaxStep);
    AudioManager::Play(&GameAudioSettings::UIMoveSlider);
}

void UIBrightnessSetupControl::UpdateConfirmLabel() {
    using enum InputController::InputDeviceType;
    // The prefix is the button or key to press, joined by a no-break space so that it can't be
    // parted from the label at a line end. Other devices get none.
    const auto device = InputController::LastDetectedDevice();
    if (m_ConfirmLabel)
        m_ConfirmLabel->ExtraPrefix = device == Gamepad                       ? "##BUTTON_A\u00A0"
                                      : device == Keyboard || device == Mouse ? "##KEY_ENTER\u00A0"
                                                                              : "";
}

Tween& UIBrightnessSetupControl::FadeTo(float alpha) {
    // Two living tweens would fight over the same alpha. Confirming during the fade in therefore
    // ends that one first.
    if (m_FadeTween)
        m_FadeTween->Kill();
    m_FadeTween = Tween::Start(*this, TweenClock::Unscaled).To(m_CanvasGroup->alpha, alpha, m_FadeTime);
    return *m_FadeTween;
}

void UIBrightnessSetupControl::Hide() {
    m_IsShown = false;
    GetObject().SetActive(false);
    AudioManager::HoldMusicAutoPlay = false;
    m_Controls.GiveBack();
    // The callback is taken out before it is called, so it may call Show again without its new
    // callback being wiped. It comes last, when the controls are already back.
    if (const Delegate<void()> onClosed = std::exchange(m_OnClosed, nullptr))
        onClosed();
}

} // namespace game
