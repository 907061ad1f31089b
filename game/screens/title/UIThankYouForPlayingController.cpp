/*
 * Takes the player from the end screen back to the title scene in two steps. Enabling the
 * component registers Listen with the game's initializer, and Listen connects two dialogue
 * actions. Either action first selects the button; agreeing in a later frame leaves the scene.
 * Disabling drops the handlers.
 */
#include "game/screens/title/UIThankYouForPlayingController.h"

#include "engine/canvas/widgets/Button.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/InputController.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

DESCRIBE(UIThankYouForPlayingController) {
    BASE(Component);
    FIELD(m_BackToMenuButton);
    FIELD(m_TitleSceneName);
    OPERATION(BackToMenu);
}

void UIThankYouForPlayingController::BackToMenu() {
    // Further presses while the scene is already being left do nothing, not even play the sound.
    if (QuorinSceneManager::IsLeavingScene)
        return;
    AudioManager::Play(&GameAudioSettings::UIConfirmButton);
    // The name is copied into the callback, which therefore does not need this component to be
    // alive when it runs.
    QuorinSceneManager::LeaveScene([scene = m_TitleSceneName] { QuorinSceneManager::OpenScene(scene); });
}

void UIThankYouForPlayingController::OnEnable() {
    // Until then the actions are still those of the scene before.
    Core::GameInitializer::Register(Core::InitLayer::UI, {this, &UIThankYouForPlayingController::Listen});
}

void UIThankYouForPlayingController::Listen() {
    m_Input.Add(InputController::DialogueInput().AnyOtherInput, this, &UIThankYouForPlayingController::SelectButton);
    m_Input.Add(InputController::DialogueInput().AgreeInDialog, this, &UIThankYouForPlayingController::OnAgree);
}

void UIThankYouForPlayingController::OnAgree() {
    // If one key selects the button through AnyOtherInput in frame 100, its AgreeInDialog in frame
    // 100 does not leave; a press in frame 101 does.
    if (m_IsButtonSelected && m_SelectedInFrame != Clock::FrameNumber()) // one key may be both actions
        BackToMenu();
    SelectButton();
}

void UIThankYouForPlayingController::SelectButton() {
    m_BackToMenuButton->Select();
    // Only the first selection notes the frame and plays the sound. Later calls merely select the
    // button again.
    if (std::exchange(m_IsButtonSelected, true))
        return;
    m_SelectedInFrame = Clock::FrameNumber();
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

} // namespace game
