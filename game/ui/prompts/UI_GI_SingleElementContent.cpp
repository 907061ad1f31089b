/*
 * Connects the view's own button to the prompt that owns it, and hides the details text on
 * creation.
 */
#include "game/ui/prompts/UI_GI_SingleElementContent.h"

#include "engine/canvas/Text.h"
#include "game/ui/prompts/UIGameplayInteractionsBase.h"
#include "game/ui/prompts/UI_GI_InteractionButton.h"

namespace game {

DESCRIBE(UI_GI_SingleElementContent) {
    BASE(UIGameplayInteractionsView);
    FIELD(m_InteractionButton);
    FIELD(m_DetailsText);
}

void UI_GI_SingleElementContent::OnCreate() {
    if (m_DetailsText)
        m_DetailsText->GetObject().SetActive(false);
    if (m_InteractionButton)
        m_InteractionButton->RegisterOnClickAction({this, &UI_GI_SingleElementContent::OnMouseClick});
    else
        Log::Error("Mission Button reference in UI_GI_SingleElementContent!");
}

void UI_GI_SingleElementContent::OnMouseClick() {
    // The click goes to the owner instead of straight to ExecuteButtonAction; without an owner it
    // does nothing.
    if (m_Owner)
        m_Owner->InteractionInput();
}

} // namespace game
