// The root of a scene's interface. It shows one full-screen panel at a time and sets its input context, and everybody
// reaches the fade, the blur and the prompts in the world through it.
#pragma once

#include "game/input/InputHold.h"
#include "game/ui/UIPanelViewBase.h"
#include "game/ui/prompts/GameplayPopups.h"

namespace engine {
class Tween;
}

namespace game {

class DialogueCamera;
class MapFactory;
class UIBlurController;
class UIFadeController;

class UIManager : public Component {
    DESCRIBED(UIManager)

    static constexpr float SceneTransitionTime = 1.0f; // seconds
    static constexpr float KillscreenTransitionTime = 0.5f;
    static constexpr float k_DefaultTime = -1;

    // Without a root the reads below answer none or false, and the operations only call their callbacks.
    static Ref<UIManager> Instance();
    static Ref<Camera> UICamera();
    static Ref<game::DialogueCamera> DialogueCamera(); // the scene's, or one made from "P_DialogueCamera"
    static Ref<game::MapFactory> MapFactory();
    static Ref<UIGameplayInteractionsBase> UIGameplayInteractionsPopup();
    static Ref<UIGameplayInteractionsBase> UIDroppedPackagePopup();

    // Panels.
    static void SwitchCanvas(UIViewType viewType, bool skipInputChange = false, bool backToPreviousInput = false);
    static void TurnOffCurrentCanvas() { SwitchCanvas(UIViewType::None); }
    static void SetSelectedCanvas(UIViewType viewType, bool isActive);
    static InputType GetInputType(UIViewType viewType);
    // Throws std::bad_cast if the panel is no T.
    template <class T>
    static Ref<T> GetMenuView(UIViewType viewType) {
        const Ref<UIPanelViewBase> view = FindView(viewType);
        return view ? &dynamic_cast<T&>(*view) : nullptr;
    }
    void ShowAlternativeUI(bool shouldEnable);
    // Until the first panel is there, nobody is asked anything; but for a while that panel may ask something itself.
    static void SetFirstPanelComing(bool isComing);

    // The black cover: true fades to black, false to clear.
    static void TweenFade(bool targetFadeActive, Delegate<void()> onFinished,
                          float overrideTransitionTime = k_DefaultTime);
    static void FadeOut(Delegate<void()> onFinished, float overrideTransitionTime = k_DefaultTime);
    static bool IsFadeOpaque();

    // The blur. The transition is stored in the caller's `sequence`.
    static void AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onFinished);
    static void AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onFinished);
    static void HideBlurImage();
    static void BeginBlurHold();
    static void EndBlurHold();
    static bool IsBlurHeld();

    // Prompts in the world.
    static void RegisterGameplayPopup(Ref<UIGameplayInteractionsBase> popup);
    static void UnregisterGameplayPopup(Ref<UIGameplayInteractionsBase> popup);
    static void HideGameplayPopups(); // until the next SwitchCanvas
    static bool IsAnyPopupReadyForInteraction();
    static bool IsAnyPopupConsumingInteraction();
    static Ref<UIGameplayInteractionsBase> FocusedPopup();
    static void TriggerGameplayPopupInteraction();

    static void DebugResetGpuBenchmark();
    static void DebugRunGpuBenchmark();

private:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

    void Initialization();
    void FindLayersAndViews();
    Routine ShowStartView();

    static Ref<UIPanelViewBase> FindView(UIViewType viewType);
    static Ref<UIBlurController> Blur();

    UIViewType m_StartView = UIViewType::Gameplay;
    Ref<Camera> m_UICamera;
    Ref<Object> m_AlternativeUI;
    Ref<game::MapFactory> m_MapFactory;
    Ref<UIGameplayInteractionsBase> m_UIGameplayInteractionsPopup;
    Ref<UIGameplayInteractionsBase> m_UIDroppedPackagePopup;

    static inline Ref<UIManager> s_Instance;
    Ref<UIBlurController> m_BlurController;
    Ref<game::DialogueCamera> m_DialogueCamera;
    Ref<UIFadeController> m_UIFadeController;
    std::vector<std::pair<UIViewType, Ref<UIPanelViewBase>>> m_Views;
    GameplayPopups m_Popups;
    InputTransition m_FirstPanelComes;
};

} // namespace game
