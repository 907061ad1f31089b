/*
 * Ties an object's active state to the tutorial queue: enabling it sends a request to the active
 * TutorialManager, at once, at the end of the frame or after an unlock event, and disabling it
 * withdraws that request by text id. All three paths go through ShowOrWait, so the unlock key is
 * checked on each.
 */
#include "game/ui/tutorials/TutorialElement.h"

#include "engine/canvas/Rectangle.h"
#include "game/input/InputController.h"
#include "game/ui/tutorials/TutorialController.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(TutorialElement) {
    BASE(Component);
    FIELD(m_TutorialTextId);
    FIELD(m_TargetToHighlight);
    FIELD(m_CustomTemplate);
    FIELD(m_Gate);
    FIELD(m_UnlockKey);
    FIELD(m_HideOnTouch);
    FIELD(m_DelayedShow);
}

void TutorialElement::OnEnable() {
    if (m_HideOnTouch && InputController::UseTouchHints())
        return;
    if (m_DelayedShow)
        StartRoutine(ShowAtEndOfFrame());
    else
        ShowOrWait();
}

Routine TutorialElement::ShowAtEndOfFrame() {
    co_await EndOfFrame{};
    ShowOrWait();
}

void TutorialElement::ShowOrWait() {
    const bool waits = !m_UnlockKey.empty() && !TutorialManager::IsUnlocked(m_UnlockKey);
    // The flag allows one subscription at a time, however often this runs, and tells OnDisable
    // whether there is one to drop.
    if (waits && !std::exchange(m_WaitingForUnlock, true))
        TutorialManager::TutorialUnlocked.Subscribe(this, &TutorialElement::OnTutorialUnlocked);
    if (const Ref<TutorialManager> manager = TutorialManager::ActiveInstance(); manager && !waits)
        manager->ShowTutorial(m_TutorialTextId, m_CustomTemplate, m_TargetToHighlight, m_Gate);
}

void TutorialElement::OnTutorialUnlocked(const std::string& key) {
    if (key != m_UnlockKey)
        return;
    // Cleared first, so that ShowOrWait can subscribe again if the key still counts as locked.
    m_WaitingForUnlock = false;
    TutorialManager::TutorialUnlocked.UnsubscribeAllOf(this);
    ShowOrWait();
}

void TutorialElement::OnDisable() {
    StopAllRoutines();
    if (std::exchange(m_WaitingForUnlock, false))
        TutorialManager::TutorialUnlocked.UnsubscribeAllOf(this);
    if (const Ref<TutorialManager> manager = TutorialManager::ActiveInstance())
        manager->CancelTutorial(m_TutorialTextId);
}

} // namespace game
