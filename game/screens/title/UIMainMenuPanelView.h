// The title: a column of buttons over the village, and the settings in its place while they are open. What a first
// start waits for is in UIMainMenuPanelViewStart.cpp.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/input/ActionHandlers.h"
#include "game/ui/UIPanelViewBase.h"

namespace engine {
class Animator;
class Rectangle;
} // namespace engine

namespace game {

class UIBrightnessSetupControl;
class UIMainMenuButton;
class UISettingsButtonsContainer;

class UIMainMenuPanelView : public UIPanelViewBase {
    DESCRIBED(UIMainMenuPanelView)

    UIViewType ViewType() const override { return UIViewType::MainMenu; }
    void Init() override;
    Routine BeforeFirstShow() override;
    void Clear() override;
    void SetVisible(bool isVisible) override;

    static bool IsContinueButtonEnabled();
    Ref<UIMainMenuButton> ContinueMainMenuButton() const;
    Ref<UIMainMenuButton> SelectedButton() const;
    // -1: the selected one.
    void ExecuteButton(int targetButton);

    // For its buttons.
    void OnButtonSelected(int index);
    void KeepSelectionValid();

    WiredEvent<int> SelectedButtonChanged;

private:
    void InitFirstStart();
    Routine RunFirstBenchmark();
    Routine ShowBrightnessSetup();
    bool NeedsBrightnessSetup() const;

    void SubscribeInput();
    void ValidateButtons();
    bool IsSelectable(int index) const;
    void SelectDefaultButton();
    void MoveSelection(int direction);
    void SetSettingsViewVisible(bool visible);
    void OnCloudSaveApplied();

    void AskForNewGame();
    void AskForMode();
    void AskForExplore();
    void StartExplore();
    // Behind a fade to black, and only once.
    void Leave(Delegate<void()> action);

    Ref<Object> m_UIMainMenuView;
    Ref<Object> m_UISettingsLeftView;
    std::vector<Ref<UIMainMenuButton>> m_MainMenuButtons; // from the top down
    Ref<UISettingsButtonsContainer> m_SettingsButtonsContainer;
    Ref<Rectangle> m_SettingsRightPanel;
    Ref<Animator> m_MainWindowAnimator;

    Ref<UIBrightnessSetupControl> m_BrightnessSetup;
    ActionHandlers m_Input;
    int m_SelectedIndex = -1;
    bool m_IsActionPerformed = false;
    bool m_IsSettingsOpened = false;
};

} // namespace game
