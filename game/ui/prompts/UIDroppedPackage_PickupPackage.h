// The marker over something that can be picked up now. It runs the owner's action.
#pragma once

#include "game/ui/prompts/PromptNotification.h"
#include "game/ui/prompts/UIWorldSpaceViewBase.h"

namespace game {

class UIDroppedPackage_PickupPackage final : public UIWorldSpaceViewBase {
    DESCRIBED(UIDroppedPackage_PickupPackage)

    void Init(Ref<UIGameplayInteractionsBase> owner, Delegate<void()> onPopupInteraction) override;
    void SetVisible(bool value) override;
    void OnUIInteractionButton() override { ExecuteButtonAction(); }
    void ExecuteButtonAction();

private:
    void OnDisable() override { m_Notification.Withdraw(); }

    Ref<UIGameplayInteractionsBase> m_Owner;
    Delegate<void()> m_OnPopupInteraction;
    PromptNotification m_Notification;
};

} // namespace game
