// The marker of a point or a monument. While the truck stands there it names its action in the notification.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/ui/prompts/UIGameplayInteractionsView.h"

namespace game {

class UI_GI_DefaultContent final : public UIGameplayInteractionsView, public PointerHandler {
    DESCRIBED(UI_GI_DefaultContent)

    void OnUIInteractionButton() override;

private:
    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Press; }
    void OnPointerClick(const PointerEvent&) override;
    bool WantsNotification() const override;
};

} // namespace game
