/*
 * Drives a list of system buttons and swaps it for the settings panel on request. Keyboard,
 * gamepad and pointer choices all reach a button's Execute through OnChoiceSelected, which first
 * asks the journal whether it takes actions. OpenSettings and CloseSettings are a pair: what the
 * first takes over, such as input and selection navigation, the second gives back. Both rely on
 * m_IsSettingsOpened to ignore a repeated call.
 */
#include "game/screens/journal/system/UIJournal_SystemView.h"

#include "engine/canvas/widgets/Selection.h"
#include "engine/scene/Validation.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/system/UIJournal_Extended_System.h"
#include "game/screens/journal/system/UIJournal_System_ViewButton.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"

namespace game {

DESCRIBE(UIJournal_SystemView) {
    BASE(UIJournalViewBase);
    FIELD(m_Buttons);
    FIELD(m_ButtonList);
    FIELD(m_SettingsLeftPanel);
    FIELD(m_SettingsContainer);
    STATE(m_SelectedButtonId);
    STATE(m_IsSettingsOpened);
}

void UIJournal_SystemView::Validate(Validation& validation) {
    // Ids serve as indices into m_Buttons, so a button at the wrong place would make focus and
    // execution go to different buttons.
    for (int place = 0; const Ref<UIJournal_System_ViewButton> button : m_Buttons)
        if (button->ButtonId() != place++)
            validation.Error("{} must be button number {}", button->Label(), button->ButtonId());
}

void UIJournal_SystemView::Open() {
    m_Input.Clear();
    auto& menu = InputController::MenuInput();
    m_Input.Add(menu.SelectNorth, this, [](auto* view) { view->Step(-1); });
    m_Input.Add(menu.SelectSouth, this, [](auto* view) { view->Step(1); });
    m_Input.Add(menu.Accept, this, &UIJournal_SystemView::OnChoiceSelected);
    for (const Ref<UIJournal_System_ViewButton> button : m_Buttons)
        button->Init(this);
    // The first available button gets the focus, and the true marks a first opening, which keeps
    // the focus sound silent.
    Focus(int(std::ranges::find_if(m_Buttons, &UIJournal_System_ViewButton::IsAvailable) - m_Buttons.begin()), true);
}

void UIJournal_SystemView::Close() {
    if (m_IsSettingsOpened)
        m_SettingsContainer->Cancel();
    m_Input.Clear();
}

void UIJournal_SystemView::FocusSelectedButton(int buttonId) {
    Focus(buttonId, false);
}

void UIJournal_SystemView::Focus(int buttonId, bool firstOpen) {
    m_SelectedButtonId = buttonId;
    // Each button is visited, not just the old and the new one, so availability and visibility are
    // refreshed across the whole list.
    for (const Ref<UIJournal_System_ViewButton> button : m_Buttons)
        button->SetFocus(button->ButtonId() == buttonId, firstOpen);
}

void UIJournal_SystemView::Step(int direction) {
    const int count = int(m_Buttons.size());
    int id = m_SelectedButtonId;
    // Unavailable buttons are skipped, and the ends wrap round. In a list of seven, south from 6
    // gives (6 + 1 + 7) % 7 = 0. If no other button is available, the loop comes back to where it
    // began.
    do // some buttons are always available
        id = (id + direction + count) % count;
    while (!m_Buttons[id]->IsAvailable());
    FocusSelectedButton(id);
}

void UIJournal_SystemView::ExecuteButton(int buttonId) {
    // Execute refuses a button without focus, so the focus has to move first.
    FocusSelectedButton(buttonId);
    OnChoiceSelected();
}

void UIJournal_SystemView::OnChoiceSelected() {
    if (UIJournalPanelView::Find()->TakesActions())
        m_Buttons.at(m_SelectedButtonId)->Execute();
}

void UIJournal_SystemView::OpenSettings() {
    if (m_IsSettingsOpened)
        return;
    // Init and the subscription happen once only; subscribing on each opening would add the
    // handler again.
    if (!std::exchange(m_IsSettingsInitialized, true)) {
        m_SettingsContainer->Init(m_AssignedExtendedView.As<UIJournal_Extended_System>()->SettingsRightPanel());
        m_SettingsContainer->ClosePanelRequested.Subscribe(this, &UIJournal_SystemView::CloseSettings);
    }
    m_IsSettingsOpened = true;
    m_ButtonList->SetActive(false);
    // Must be read before navigation is switched off, or CloseSettings would restore the wrong
    // value.
    m_NavigationEventsSnapshot = Selection::Navigates();
    Selection::SetNavigates(false);
    Selection::Clear();
    m_SettingsLeftPanel->SetActive(true);
    m_SettingsContainer->Show();
    m_SettingsControls.Take(InputType::Popup);
    RegisterSettingsInput();
    AnnounceSettings();
}

// These handlers go into a set of their own, so CloseSettings can drop them and leave the list's
// handlers in m_Input alone.
void UIJournal_SystemView::RegisterSettingsInput() {
    using Settings = UISettingsButtonsContainer;
    Settings* settings = m_SettingsContainer.Get();
    auto& popup = InputController::PopupInput();
    m_SettingsInput.Add(popup.Accept, settings, &Settings::SubmitCurrentElement);
    m_SettingsInput.Add(popup.BackToGame, settings, &Settings::BackButton);
    m_SettingsInput.Add(popup.SelectNorth, settings, &Settings::SelectPreviousElement);
    m_SettingsInput.Add(popup.SelectSouth, settings, &Settings::SelectNextElement);
    m_SettingsInput.Add(popup.SelectWest, settings, &Settings::SelectWest);
    m_SettingsInput.Add(popup.SelectEast, settings, &Settings::SelectEast);
    m_SettingsInput.Add(popup.NextCategory, settings, &Settings::ChangeSettingsTab);
    m_SettingsInput.Add(popup.PreviousCategory, settings, &Settings::ChangeSettingsTab);
}

void UIJournal_SystemView::CloseSettings() {
    // The flag falls before anything else, because the journal's refresh at the end reads it
    // through IsExtendedViewEnabled.
    if (!std::exchange(m_IsSettingsOpened, false))
        return;
    m_SettingsInput.Clear();
    m_SettingsControls.GiveBack();
    m_SettingsContainer->Hide();
    m_SettingsLeftPanel->SetActive(false);
    m_AssignedExtendedView->Hide();
    Selection::SetNavigates(m_NavigationEventsSnapshot);
    m_ButtonList->SetActive(true);
    // Focusing the same button again clears its execution request. Without this the settings
    // button would stay spent, and Accept could not open the settings a second time.
    RefreshSelectedElements();
    AnnounceSettings();
}

// Call this after m_IsSettingsOpened has changed, since the tips follow its new value.
void UIJournal_SystemView::AnnounceSettings() {
    const Ref<UIJournalPanelView> journal = UIJournalPanelView::Find();
    journal->RefreshCurrentExtendedView();
    journal->SetSettingsTipsVisible(m_IsSettingsOpened);
    AudioManager::Play(&GameAudioSettings::UIChangeScreen);
}

} // namespace game
