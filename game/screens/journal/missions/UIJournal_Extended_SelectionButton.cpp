/*
 * Passes a button's presses and focus on to its owner, and puts the interface's selection on the
 * button or takes it off.
 */
#include "game/screens/journal/missions/UIJournal_Extended_SelectionButton.h"

#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Selection.h"
#include "game/audio/AudioManager.h"
#include "game/screens/journal/UIJournalPanelView.h"

namespace game {

DESCRIBE(UIJournal_Extended_SelectionButton) {
    BASE(Component);
    OPERATION(ExecuteAction);
    OPERATION(FocusAction);
}

void UIJournal_Extended_SelectionButton::Init(Ref<IUIJournal_MissionListHandler> owner) {
    m_Owner = owner;
    SetSelected(false);
}

void UIJournal_Extended_SelectionButton::SetSelected(bool isSelected) {
    const Ref<Button> button = Get<Button>();
    // Clears only its own selection, so that deselecting this button after another was selected
    // leaves the other one alone.
    if (isSelected)
        Selection::Set(button);
    else if (Selection::Current() == button)
        Selection::Clear();
}

void UIJournal_Extended_SelectionButton::ExecuteAction(bool isConfirm) {
    // While the panel takes no actions, a press makes no sound either.
    if (!UIJournalPanelView::Find()->TakesActions())
        return;
    AudioManager::Play(isConfirm ? &GameAudioSettings::UIConfirmButton : &GameAudioSettings::UICancelButton);
    m_Owner->ExecuteFunctionalButton(*this);
}

} // namespace game
