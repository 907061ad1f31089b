/*
 * Gives the system buttons their shared behaviour: focus, look, a guard against double execution,
 * and questions before drastic actions. A pointer click goes to the owner, which focuses the
 * button and then calls Execute, and that ends in the derived ExecuteMethod. m_ExecutionRequested
 * blocks further presses until the button is focused again or a question is declined.
 */
#include "game/screens/journal/system/UIJournal_System_ViewButton.h"

#include "engine/canvas/widgets/Button.h"
#include "game/audio/AudioManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/UIJournal_RowLook.h"
#include "game/screens/journal/system/UIJournal_SystemView.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIJournal_System_ViewButton) {
    BASE(Component);
    OPERATION(IsAvailable);
    OPERATION(ExecuteButtonAction);
    OPERATION(FocusButtonAction);
}

void UIJournal_System_ViewButton::SetFocus(bool isFocused, bool firstOpen) {
    const bool isAvailable = IsAvailable();
    Get<Button>()->SetInteractable(isAvailable);
    // Hiding is separate from availability: a button that is unavailable but not force-hidden
    // stays visible with the disabled look.
    GetObject().SetActive(!ValidateForceHide());
    // Sounds only when focus is newly gained, so the old m_IsFocused must be read before it is
    // overwritten.
    if (isFocused && !m_IsFocused && !firstOpen)
        AudioManager::Play(&GameAudioSettings::UIFocusChanged);
    m_IsFocused = isFocused;
    using enum UIJournal_RowLook::State;
    Get<UIJournal_RowLook>()->Show(!isAvailable ? Disabled : isFocused ? Selected : Default);
    if (isFocused)
        m_ExecutionRequested = false;
}

void UIJournal_System_ViewButton::Execute() {
    if (!IsReadyToExecute() || !IsAvailable())
        return;
    // Set before ExecuteMethod, so a second press is ignored while a popup waits for its answer.
    m_ExecutionRequested = true;
    AudioManager::Play(&GameAudioSettings::UIConfirmButton);
    ExecuteMethod();
}

void UIJournal_System_ViewButton::ExecuteButtonAction() {
    if (IsAvailable())
        m_Owner->ExecuteButton(ButtonId());
}

void UIJournal_System_ViewButton::FocusButtonAction() {
    if (IsAvailable())
        m_Owner->FocusSelectedButton(ButtonId());
}

void UIJournal_System_ViewButton::Confirm(const std::string& questionKey, const std::string& answerKey,
                                          Delegate<void()> proceed) {
    const auto onChosen = [this, proceed](int choice) {
        // Choice 0 is the first entry in the list below, the answer that proceeds. Anything else
        // counts as declining.
        if (choice == 0)
            proceed();
        else
            m_ExecutionRequested = false; // the player may think again
    };
    PopupManager::ShowChoice(questionKey, {{answerKey, PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             {this, onChosen});
}

void UIJournal_System_ViewButton::ConfirmRestart() {
    Confirm("MENU_POPUP_RESTART_MISSION", "KILL_POPUP_RESTART_MISSION", [] {
        if (IsMissionOrRunActive())
            UIJournalPanelView::Find()->BackToGame([] { ContentManager::ProgressionLogic()->RestartActiveMission(); });
    });
}

Ref<MissionKeeper> UIJournal_System_ViewButton::ActiveMission() {
    return ContentManager::ProgressionLogic()->ActiveMission();
}

bool UIJournal_System_ViewButton::IsMissionOrRunActive() {
    return ContentManager::ProgressionLogic()->HasActiveMissionOrFastTravelRun();
}

bool UIJournal_System_ViewButton::IsActiveMissionBinding() {
    const Ref<MissionKeeper> mission = ActiveMission();
    // Without an active mission the result is false, and so it is for a replay, even of a mission
    // that can't be postponed.
    return mission && !mission->Config()->CanBePostponed && !mission->IsReplayed();
}

} // namespace game
