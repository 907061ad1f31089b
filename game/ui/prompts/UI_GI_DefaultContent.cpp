#include "game/ui/prompts/UI_GI_DefaultContent.h"

#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace game {

DESCRIBE(UI_GI_DefaultContent) {
    BASE(UIGameplayInteractionsView);
}

void UI_GI_DefaultContent::OnUIInteractionButton() {
    if (m_IsEngaged)
        ExecuteButtonAction();
}

// Of two points at which the truck stands, the line must name the one that the button would take.
bool UI_GI_DefaultContent::WantsNotification() const {
    return m_IsVisible && m_IsEngaged && m_Owner && m_Owner->IsFocused();
}

void UI_GI_DefaultContent::OnPointerClick(const PointerEvent&) {
    if (m_Owner && m_PoiHandler)
        m_Owner->InteractionInput();
}

} // namespace game
