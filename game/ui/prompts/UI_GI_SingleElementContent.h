// A prompt's view with a button of its own. It names its action in the notification for as long as it is seen.
#pragma once

#include "game/ui/prompts/UIGameplayInteractionsView.h"

namespace engine {
class Text;
}

namespace game {

class UI_GI_InteractionButton;

class UI_GI_SingleElementContent final : public UIGameplayInteractionsView {
    DESCRIBED(UI_GI_SingleElementContent)

    void OnUIInteractionButton() override { ExecuteButtonAction(); }

private:
    void OnCreate() override;
    void OnMouseClick();
    bool WantsNotification() const override { return m_IsVisible; }

    Ref<UI_GI_InteractionButton> m_InteractionButton;
    Ref<Text> m_DetailsText; // kept hidden: the notification says it
};

} // namespace game
