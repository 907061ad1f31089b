// The marker over something that can be picked up now. It runs the owner's action.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/ui/prompts/PromptNotification.h"
#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace game {

// The owner decides when the action may run; this view holds the delegate and the notification
// line that goes with it.
class UIDroppedPackage_PickupPackage final : public UIWorldSpaceViewBase, public PointerHandler {
    DESCRIBED(UIDroppedPackage_PickupPackage)

    void Init(Ref<UIGameplayInteractionsBase> owner, Delegate<void()> onPopupInteraction) override;
    void SetVisible(bool value) override;
    void OnUIInteractionButton() override { ExecuteButtonAction(); }
    void ExecuteButtonAction();

private:
    // Other gestures are declined, so OnPointerClick answers a press.
    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Press; }
    void OnPointerClick(const PointerEvent&) override;
    // A view can be switched off without SetVisible(false), and its line would then stay on the
    // display.
    void OnDisable() override { m_Notification.Withdraw(); }

    Ref<UIGameplayInteractionsBase> m_Owner;
    Delegate<void()> m_OnPopupInteraction;
    PromptNotification m_Notification;
};

} // namespace game
