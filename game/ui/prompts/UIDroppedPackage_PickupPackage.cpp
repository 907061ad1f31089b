/*
 * Runs the pick-up marker: its notification, its button and its click. A click goes to the owner's
 * InteractionInput, which checks readiness and focus and then calls the views back, so that it
 * meets the same conditions as the button.
 */
#include "game/ui/prompts/UIDroppedPackage_PickupPackage.h"

#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace game {

DESCRIBE(UIDroppedPackage_PickupPackage) {
    BASE(UIWorldSpaceViewBase);
    OPERATION(ExecuteButtonAction);
}

void UIDroppedPackage_PickupPackage::Init(Ref<UIGameplayInteractionsBase> owner, Delegate<void()> onPopupInteraction) {
    m_Owner = owner;
    m_OnPopupInteraction = std::move(onPopupInteraction);
}

void UIDroppedPackage_PickupPackage::SetVisible(bool value) {
    UIWorldSpaceViewBase::SetVisible(value);
    // Focus is looked at only here, so the line follows a change of focus when SetVisible is
    // called again with the same value.
    if (value && m_Owner && m_Owner->IsFocused())
        m_Notification.Show("UIACTION_PICKUP", false);
    else
        m_Notification.Withdraw();
}

void UIDroppedPackage_PickupPackage::ExecuteButtonAction() {
    if (m_OnPopupInteraction)
        m_OnPopupInteraction();
}

void UIDroppedPackage_PickupPackage::OnPointerClick(const PointerEvent&) {
    if (m_Owner)
        m_Owner->InteractionInput();
}

} // namespace game
