// The marker of a point or a monument. While the truck stands there it names its action in the notification.
#pragma once

#include "game/ui/prompts/UIGameplayInteractionsView.h"

namespace game {

class UI_GI_DefaultContent final : public UIGameplayInteractionsView {
    DESCRIBED(UI_GI_DefaultContent)

    void OnUIInteractionButton() override;

private:
    bool WantsNotification() const override;
};

} // namespace game
