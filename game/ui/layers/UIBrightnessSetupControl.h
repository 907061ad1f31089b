// The screen on which the player sets the brightness, once, before the first title of a run on a PC.
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/input/InputHold.h"

namespace engine {
class Button;
class OpacityGroup;
class Slider;
class Tween;
} // namespace engine

namespace game {

class TranslatedText;

class UIBrightnessSetupControl : public Component {
    DESCRIBED(UIBrightnessSetupControl)

    static constexpr std::string_view SetupDoneKey = "BrightnessSetupDone";
    static constexpr int BrightnessPerStep = 2;
    static constexpr int MinStep = 0, MaxStep = 10, DefaultStep = 5;

    void Init();
    bool ShouldShow() const;
    // The callback runs when the screen has faded out.
    void Show(Delegate<void()> onClosed);
    bool IsShown() const { return m_IsShown; }

    // One step now, and more for as long as that direction's key is held.
    void BeginStep(int direction);
    void ResetToDefault();
    void Confirm();

    static void DebugResetSetup();

private:
    void OnFrame() override;
    void OnDestroy() override;

    bool TakesInput() const { return m_IsShown && !m_IsClosing; }
    void SubscribeInput();
    void SetValue(int step);
    void OnSliderChanged(float value);
    void UpdateConfirmLabel();
    Tween& FadeTo(float alpha);
    void Hide();

    Ref<OpacityGroup> m_CanvasGroup;
    Ref<Slider> m_Slider;
    Ref<Button> m_ConfirmButton;
    Ref<TranslatedText> m_ConfirmLabel;
    float m_FadeTime = 0.25f; // seconds, as the next two
    float m_RepeatDelay = 0.4f;
    float m_RepeatInterval = 0.08f;
    bool m_SkipSetup = false;

    ActionHandlers m_Input;
    InputHold m_Controls;
    Delegate<void()> m_OnClosed;
    bool m_IsShown = false;
    bool m_IsClosing = false;
    int m_RepeatDirection = 0;
    float m_RepeatTimer = 0;
    Ref<Tween> m_FadeTween;
};

} // namespace game
