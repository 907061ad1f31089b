#include "game/screens/title/UIMainMenuPanelView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/input/Input.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(UIMainMenuPanelView) {
    BASE(UIPanelViewBase);
    FIELD(m_PromptFace);
}

namespace {

constexpr float k_PressDepth = 6;
constexpr float k_PressSeconds = 0.06f;
constexpr float k_ReleaseSeconds = 0.12f;

void ContinueGame() {
    ContentManager::ReloadProgressionFromPrefs();
    const std::string scene = GameProgressController::CheckpointScene();
    if (scene.empty())
        QuorinSceneManager::OpenDefaultLevel();
    else
        QuorinSceneManager::OpenScene(scene);
}

void StartNewGame() {
    GameProgressController::ClearProgress();
    GameProgressController::ClearSavedPosition();
    QuorinSceneManager::OpenDefaultLevel();
    // Wallet and parts are saved long before the first flag, and a run without a checkpoint would be begun anew. This
    // one names no point of interest, so it leads to the scene's spawn point.
    GameProgressController::SetCheckpoint(QuorinSceneManager::CurrentSceneName, "New_game");
    SaveSlot::SavePrefs();
}

} // namespace

void UIMainMenuPanelView::IsVisibleChanged() {
    if (IsVisible())
        InputController::MenuInput().Accept.performed.Subscribe(this, &UIMainMenuPanelView::OnAccept);
    else
        Clear();
}

void UIMainMenuPanelView::Clear() {
    if (InputController::InputActions())
        InputController::MenuInput().Accept.performed.UnsubscribeAllOf(this);
}

// A touch screen has no Accept: a tap, or a click, anywhere stands for it.
void UIMainMenuPanelView::OnFrame() {
    if (Input::Pointer().wentDown && InputController::MenuInput().Accept.IsEnabled())
        StartGame();
}

void UIMainMenuPanelView::StartGame() {
    if (InputController::IsFadeInProgress)
        return;
    Tween::Start(*this, TweenClock::Unscaled)
        .To(m_PromptFace->anchoredPosition.y, -k_PressDepth, k_PressSeconds)
        .To(m_PromptFace->anchoredPosition.y, 0, k_ReleaseSeconds, Ease::OutBack);
    QuorinSceneManager::LeaveScene(GameProgressController::CurrentSaveJson().empty() ? StartNewGame : ContinueGame);
}

} // namespace game
