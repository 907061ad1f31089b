/*
 * Answers questions about a gate from the live state of input and journal and keeps none of its
 * own, so an answer holds only for the moment of the call. TutorialManager asks IsContextActive
 * before it shows a gated bubble, IsSatisfied and IsContextLost while it is up, and turns the
 * leading controls on and off around it.
 */
#include "game/ui/tutorials/TutorialGateWatch.h"

#include "engine/canvas/Rectangle.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalIcon.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"

namespace game {

// The journal gate starts from gameplay, the map gate from within the menu. None falls to Menu
// too, so callers rule it out first.
static InputType ContextOf(TutorialGate gate) {
    return gate == TutorialGate::WaitForJournal ? InputType::Gameplay : InputType::Menu;
}

bool TutorialGateWatch::IsContextActive(TutorialGate gate) {
    const Ref<UIJournalPanelView> journal = UIJournalPanelView::Find();
    return journal && Turn::Now() == ContextOf(gate) && !journal->IsAdditionalViewEnabled();
}

bool TutorialGateWatch::IsContextLost(TutorialGate gate) {
    return gate != TutorialGate::None && InputController::ActiveInput() != ContextOf(gate);
}

// Without a gate or a journal nothing counts as done, so an ungated bubble stays until it is
// dismissed or cancelled.
bool TutorialGateWatch::IsSatisfied(TutorialGate gate) {
    const Ref<UIJournalPanelView> journal = gate == TutorialGate::None ? nullptr : UIJournalPanelView::Find();
    if (!journal)
        return false;
    return gate == TutorialGate::WaitForJournal ? journal->IsPaused()
                                                : journal->CurrentViewType() == UIJournalViewType::Map;
}

void TutorialGateWatch::SetLeadingControlsEnabled(TutorialGate gate, bool isEnabled) {
    if (!InputController::InputActions())
        return;
    const auto set = [isEnabled](InputAction& action) { isEnabled ? action.Enable() : action.Disable(); };
    // None matches neither branch, so the call changes no control for an ungated bubble.
    if (gate == TutorialGate::WaitForJournal)
        set(InputController::DrivingInput().Pause);
    if (gate == TutorialGate::WaitForMap) {
        set(InputController::MenuInput().NextCategory);
        set(InputController::MenuInput().PreviousCategory);
    }
}

Ref<Rectangle> TutorialGateWatch::DefaultHighlight(TutorialGate gate) {
    const auto display = UIManager::GetMenuView<UIPanelViewBase>(UIViewType::Gameplay);
    if (gate != TutorialGate::WaitForJournal || !display)
        return nullptr;
    const Ref<UIJournalIcon> icon = display->GetObject().FindInChildren<UIJournalIcon>();
    return icon ? icon->Get<Rectangle>() : nullptr;
}

} // namespace game
