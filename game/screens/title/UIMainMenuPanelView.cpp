/*
 * Runs the title: it keeps the selected button, sends input to the menu or to the settings, and
 * carries out the chosen action. Clicks and Accept both end in ExecuteButton, which acts at once
 * or first asks through popups. What leaves the scene goes through Leave, which lets one action
 * run at a time. A button's id is its index in m_MainMenuButtons. Init sets up the buttons and
 * subscriptions, SetVisible(true) brings everything in line with the active save, and Clear ends
 * the subscriptions made here.
 */
#include "game/screens/title/UIMainMenuPanelView.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/platform/WebBrowser.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/GameUtilities.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/input/InputController.h"
#include "game/performance/GpuBenchmark.h"
#include "game/progression/ContentManager.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"
#include "game/screens/showcase/DemoAndDebug.h"
#include "game/screens/title/UIMainMenuButton.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/cloud/PlayGamesManager.h"
#include "game/session/cloud/StoryPeakSave.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(UIMainMenuPanelView) {
    BASE(UIPanelViewBase);
    FIELD(m_UIMainMenuView);
    FIELD(m_UISettingsLeftView);
    FIELD(m_MainMenuButtons);
    FIELD(m_SettingsButtonsContainer);
    FIELD(m_SettingsRightPanel);
    FIELD(m_MainWindowAnimator);
    FIELD(SelectedButtonChanged);
    STATE(m_IsSettingsOpened);
    OPERATION(IsVisible);
    OPERATION(IsContinueButtonEnabled);
    OPERATION(SelectedButton);
    OPERATION(ExecuteButton);
}

namespace {

void ContinueGame() {
    // ContinueExploring comes here straight after a change of slot, so the progression is read
    // anew before the scene is looked up.
    ContentManager::ReloadProgressionFromPrefs();
    const std::string scene = GameProgressController::CheckpointScene();
    // A save without a checkpoint scene goes on at the first level.
    if (scene.empty())
        QuorinSceneManager::OpenLevel(0);
    else
        QuorinSceneManager::OpenScene(scene);
}

void StartNewGame(bool isStoryMode) {
    DemoAndDebug::InitializeTimer();
    GameProgressController::ClearProgress();
    GameProgressController::ClearSavedPosition();
    TutorialManager::UnlockTutorial("TUTORIAL_NEW_GAME");
    // Set after the old progress is cleared, so that the player's choice has the last word.
    StoryMode::Set(isStoryMode);
    // Standard mode leaves the driving assist as the player has it.
    if (isStoryMode)
        Core::GameSetup::SetDrivingAssist(true);
    QuorinSceneManager::OpenDefaultLevel();
}

void ContinueExploring() {
    // The title works on the first-pass slot, so the slot has to change before ContinueGame reads
    // anything.
    CloudSaveSync::SwitchSlot(SaveSlotType::Explore);
    GameProgressController::ConvertExploreSlotIfNeeded();
    ContinueGame();
}

} // namespace

void UIMainMenuPanelView::Init() {
    SetVisible(false);
    InitFirstStart();
    m_SettingsButtonsContainer->Init(m_SettingsRightPanel);
    SubscribeInput();
    for (int index = 0; const Ref<UIMainMenuButton>& button : m_MainMenuButtons) {
        button->Init(*this);
        // The id must match the position, because ExecuteButton and OnButtonSelected use it as an
        // index.
        button->SetId(index++);
    }
    m_SettingsButtonsContainer->ClosePanelRequested.Subscribe(this, [this] {
        SetSettingsViewVisible(false);
        AudioManager::Play(&GameAudioSettings::UIChangeScreen);
    });
    CloudSaveSync::OnCloudSaveApplied.Subscribe(this, &UIMainMenuPanelView::OnCloudSaveApplied);
}

void UIMainMenuPanelView::Clear() {
    Core::GpuBenchmark::CancelFirstRun(); // no other scene runs it, and every cover would wait for it
    // The hold is static and would outlast the title if it weren't lifted here.
    AudioManager::HoldMusicAutoPlay = false;
    CloudSaveSync::OnCloudSaveApplied.UnsubscribeAllOf(this);
    m_Input.Clear();
    for (const Ref<UIMainMenuButton>& button : m_MainMenuButtons)
        button->Clear();
}

void UIMainMenuPanelView::SetVisible(bool isVisible) {
    UIPanelViewBase::SetVisible(isVisible);
    if (m_MainWindowAnimator)
        m_MainWindowAnimator->SetBool("IsMainViewVisible", isVisible);
    if (!isVisible)
        return;
    // Exploring may have left its own slot active. The switch comes before ValidateButtons, which
    // judges Continue by the current save.
    CloudSaveSync::SwitchSlot(SaveSlotType::FirstPass);
    // Done before the default selection, so that the sign-in button is already shown or hidden
    // when a button is picked.
    GeneralMediator::UpdateSignInButtonVisibility(PlayGamesManager::ShouldOfferManualSignIn());
    SetSettingsViewVisible(false);
    ValidateButtons();
    SelectDefaultButton();
    AudioManager::GamePaused(false);
}

bool UIMainMenuPanelView::IsContinueButtonEnabled() {
    // A completed game still has a save, but there is nothing in it to continue.
    return !GameProgressController::CurrentSaveJson().empty() && !GameProgressController::IsGameCompleted();
}

Ref<UIMainMenuButton> UIMainMenuPanelView::ContinueMainMenuButton() const {
    const auto found = std::ranges::find(m_MainMenuButtons, MainMenuAction::Continue, &UIMainMenuButton::Action);
    return found == m_MainMenuButtons.end() ? nullptr : *found;
}

Ref<UIMainMenuButton> UIMainMenuPanelView::SelectedButton() const {
    // A negative index means that nothing has been selected yet.
    return m_SelectedIndex >= 0 ? m_MainMenuButtons[m_SelectedIndex] : nullptr;
}

void UIMainMenuPanelView::ExecuteButton(int targetButton) {
    // Accept passes -1 for the selected button. A click passes the button's own id, which selects
    // it before its action runs.
    OnButtonSelected(targetButton == -1 ? m_SelectedIndex : targetButton);
    const UIMainMenuButton& button = *m_MainMenuButtons.at(m_SelectedIndex);
    switch (button.Action()) {
    case MainMenuAction::Continue:
        return Leave(ContinueGame);
    case MainMenuAction::NewGame:
        return AskForNewGame();
    case MainMenuAction::ExploreValley:
        return AskForExplore();
    case MainMenuAction::Settings:
        AudioManager::Play(&GameAudioSettings::UIChangeScreen);
        return SetSettingsViewVisible(true);
    case MainMenuAction::SignIn:
        return PlayGamesManager::TryManualSignIn();
    case MainMenuAction::Feedback:
    case MainMenuAction::CommunityChat:
        return WebBrowser::Open(button.Address());
    case MainMenuAction::Quit:
        return Leave([] {
            AudioManager::Play(&GameAudioSettings::UIConfirmButton);
            GameUtilities::QuitGame();
        });
    case MainMenuAction::None:
        return;
    }
}

void UIMainMenuPanelView::KeepSelectionValid() {
    // A selection that still holds is left alone, so a change elsewhere in the column doesn't move
    // the player.
    if (m_SelectedIndex >= 0 && !IsSelectable(m_SelectedIndex))
        SelectDefaultButton();
}

void UIMainMenuPanelView::SubscribeInput() {
    using Settings = UISettingsButtonsContainer;
    // The context is live for a moment before the panel is shown, under the brightness screen.
    const auto bind = [this](InputAction& action, void (Settings::*inSettings)(), Delegate<void()> inMenu = nullptr) {
        // The target is chosen at the press, not here: the settings while they are open, otherwise
        // the menu if the panel is visible. Both targets are captured by copy, since the handler
        // outlives this call.
        m_Input.Add(action, this, [=, this](auto*) {
            if (m_IsSettingsOpened)
                (*m_SettingsButtonsContainer.*inSettings)();
            else if (IsVisible() && inMenu)
                inMenu();
        });
    };
    auto& input = InputController::MenuInput();
    bind(input.SelectSouth, &Settings::SelectNextElement, [this] { MoveSelection(1); });
    bind(input.SelectNorth, &Settings::SelectPreviousElement, [this] { MoveSelection(-1); });
    bind(input.Accept, &Settings::SubmitCurrentElement, [this] { ExecuteButton(-1); });
    // Without a menu action, a press does nothing while the settings are closed. The same goes for
    // BackToGame.
    bind(input.SelectEast, &Settings::SelectEast);
    bind(input.SelectWest, &Settings::SelectWest);
    const auto turnPage = [this] { m_SettingsButtonsContainer->ChangeSettingsTab(); }; // heard also when it is closed
    bind(input.NextCategory, &Settings::ChangeSettingsTab, turnPage);
    bind(input.PreviousCategory, &Settings::ChangeSettingsTab, turnPage);
    bind(input.BackToGame, &Settings::BackButton);
}

void UIMainMenuPanelView::ValidateButtons() {
    const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance();
    // Either record of a completed game is enough for the report.
    if (achievements && (GameProgressController::IsGameCompleted() || StoryPeakSave::IsGameCompleted()))
        achievements->ReportGameCompleted();
    // The list need not contain a Continue button.
    if (const Ref<UIMainMenuButton> button = ContinueMainMenuButton())
        button->SetInteractable(IsContinueButtonEnabled());
    for (const Ref<UIMainMenuButton>& button : m_MainMenuButtons)
        button->RefreshAvailability();
}

bool UIMainMenuPanelView::IsSelectable(int index) const {
    const UIMainMenuButton& button = *m_MainMenuButtons[index];
    // Continue stays in the column when it can't be used, only greyed out, so being available
    // isn't enough for it.
    return button.IsAvailable() && (button.Action() != MainMenuAction::Continue || IsContinueButtonEnabled());
}

void UIMainMenuPanelView::SelectDefaultButton() {
    for (int index = 0; index < std::ssize(m_MainMenuButtons); ++index)
        if (IsSelectable(index))
            return OnButtonSelected(index);
    // With nothing selectable the first button is taken, so that the index is still set.
    OnButtonSelected(0);
}

void UIMainMenuPanelView::OnButtonSelected(int index) {
    m_SelectedIndex = index;
    // Each button is told, in list order. On a move up the list the new button is therefore
    // selected before the old one is deselected.
    for (int each = 0; const Ref<UIMainMenuButton>& button : m_MainMenuButtons)
        button->SetSelected(each++ == index);
    SelectedButtonChanged.Raise(index);
}

void UIMainMenuPanelView::MoveSelection(int direction) {
    const int count = int(m_MainMenuButtons.size());
    // Adding count keeps the remainder from going negative: with 5 buttons, index 0 and direction
    // -1, the first step gives (0 + 5 - 1) % 5 = 4. Buttons that can't be selected are passed
    // over. The last step comes back to the starting button, and if that fails too, nothing
    // changes and no sound plays.
    for (int steps = 1; steps <= count; ++steps)
        if (const int index = (m_SelectedIndex + count + steps * direction) % count; IsSelectable(index)) {
            AudioManager::Play(&GameAudioSettings::UIFocusChanged);
            return OnButtonSelected(index);
        }
}

void UIMainMenuPanelView::SetSettingsViewVisible(bool visible) {
    // The blur is animated only on a real change, since SetVisible also closes settings that were
    // never open. The lines below run in either case and put both views in a known state.
    if (Ref<Tween> blur; std::exchange(m_IsSettingsOpened, visible) != visible)
        visible ? UIManager::AnimateToBlur(blur, nullptr) : UIManager::AnimateAwayFromBlur(blur, nullptr);
    m_UIMainMenuView->SetActive(!visible);
    m_UISettingsLeftView->SetActive(visible);
    if (m_MainWindowAnimator)
        m_MainWindowAnimator->SetBool("IsExtendedViewVisible", visible);
    if (visible)
        m_SettingsButtonsContainer->Show();
    else
        m_SettingsButtonsContainer->Hide();
}

void UIMainMenuPanelView::OnCloudSaveApplied() {
    // A hidden title needs nothing here, as SetVisible(true) does the same work later.
    if (!IsVisible())
        return;
    ValidateButtons();
    SelectDefaultButton();
}

void UIMainMenuPanelView::AskForNewGame() {
    if (m_IsActionPerformed)
        return;
    // The warning is for a save that could be continued. With none, or with a completed game, the
    // question of the mode comes at once.
    if (!IsContinueButtonEnabled())
        return AskForMode();
    PopupManager::ShowChoice("MENU_POPUP_NEW_GAME_WARNING",
                             {{"MENU_NEW_GAME", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             {this, [this](int choice) {
                                  // Choice 0 is the new game and 1 is Back. The flag is checked
                                  // again because another action may have begun while the popup
                                  // was open.
                                  if (choice == 0 && !m_IsActionPerformed)
                                      AskForMode();
                              }});
}

void UIMainMenuPanelView::AskForMode() {
    // The answer is the position in the list: 0 starts standard mode, 1 story mode. There is no
    // Back here, so both answers start a game.
    PopupManager::ShowChoice(
        "MENU_POPUP_NEW_GAME_MODE",
        {{"MENU_POPUP_STANDARD_MODE", PopupButtonSlot::A}, {"MENU_POPUP_STORY_MODE", PopupButtonSlot::Y}},
        {this, [this](int choice) { Leave([choice] { StartNewGame(choice == 1); }); }});
}

void UIMainMenuPanelView::AskForExplore() {
    if (m_IsActionPerformed)
        return;
    // The question comes only before the first time; an existing explore slot is opened without
    // it.
    if (GameProgressController::HasExploreSlot())
        return StartExplore();
    PopupManager::ShowChoice("MENU_POPUP_EXPLORE_VALLEY_START",
                             {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             {this, [this](int choice) {
                                  if (choice == 0 && !m_IsActionPerformed)
                                      StartExplore();
                              }});
}

void UIMainMenuPanelView::StartExplore() {
    // The slot must be ready before the title is left. If it can't be prepared, the player stays
    // here and is told so.
    if (GameProgressController::TryPrepareExploreSlot())
        Leave(ContinueExploring);
    else
        PopupManager::ShowConfirm("MENU_POPUP_EXPLORE_VALLEY_UNAVAILABLE");
}

void UIMainMenuPanelView::Leave(Delegate<void()> action) {
    // Sets the flag and tests it in one step, so a second press during the way out is dropped.
    if (std::exchange(m_IsActionPerformed, true))
        return;
    // The action is copied, so it is still there if it runs after this method has returned.
    const auto leave = [this, action] {
        action();
        m_IsActionPerformed = false; // where the scene can't be opened, the title goes on
    };
    QuorinSceneManager::LeaveScene({this, leave});
}

} // namespace game
