/*
 * Drives the prompt of a point of interest or a monument. UpdateVisualsData stores what the owner
 * has found out, and ValidatePopupMode turns it into a fade and the contents of the views. Menu
 * input goes through Forward, which passes it on only after InteractionInput has enabled it.
 */
#include "game/ui/prompts/UIGameplayInteractions.h"

#include "game/session/points/POIStateHandler.h"
#include "game/ui/UIManager.h"
#include "game/ui/prompts/UIGameplayInteractionsView.h"

namespace game {

DESCRIBE(UIGameplayInteractions) {
    BASE(UIGameplayInteractionsBase);
}

Ref<UIGameplayInteractions> UIGameplayInteractions::Create(Object& followTarget) {
    return CopyOf(UIManager::UIGameplayInteractionsPopup(), followTarget, nullptr).As<UIGameplayInteractions>();
}

void UIGameplayInteractions::UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect,
                                               bool isProperCarVelocity, bool isImportant,
                                               Ref<POIStateHandler> poiHandler) {
    m_IsVisibleByCamera = isVisibleByCamera;
    m_IsCarCollisionCorrect = isCarCollisionCorrect;
    m_IsProperCarVelocity = isProperCarVelocity;
    m_IsImporantNotification = isImportant;
    m_PoiHandler = poiHandler;
    m_IsMonument = false;
    m_IsMarkerVisible = true;
}

void UIGameplayInteractions::UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect,
                                               bool isProperCarVelocity, const std::string& monumentKey,
                                               bool showMarker) {
    // This call resets the monument fields, so they must be set after it.
    UpdateVisualsData(isVisibleByCamera, isCarCollisionCorrect, isProperCarVelocity, false, nullptr);
    m_IsMonument = true;
    m_MonumentKey = monumentKey;
    m_IsMarkerVisible = showMarker;
}

// An active chain fades the prompt out and so makes it unready; this answer still lets
// GameplayPopups count it as consuming. A monument has no handler and gives false.
bool UIGameplayInteractions::IsInteractionChainActive() const {
    return m_PoiHandler && m_PoiHandler->IsChainActive();
}

void UIGameplayInteractions::ValidatePopupMode() {
    if (!MayShow() || m_TargetActionPerformed || IsInteractionChainActive())
        return Fade(false);
    // The contents are renewed at each validation, since engagement and importance can change
    // while the prompt stays visible. Variants of another type are passed over.
    for (const Ref<UIWorldSpaceViewBase>& variant : m_ViewsVariants) {
        const auto view = variant.As<UIGameplayInteractionsView>();
        if (view && m_IsMonument)
            view->SetMonument(m_MonumentKey, IsEngaged(), m_IsMarkerVisible);
        else if (view)
            view->SetPoiWithImportance(m_PoiHandler, m_IsImporantNotification, IsEngaged());
    }
    Fade(true);
    SetViewVisible(0);
}

void UIGameplayInteractions::OnAccept(InputAction&) {
    // An accepted input closes the gate, so a second accept does nothing until InteractionInput
    // opens it again.
    if (Forward(&UIWorldSpaceViewBase::OnAccept))
        m_IsInputEnabled = false;
}

bool UIGameplayInteractions::Forward(void (UIWorldSpaceViewBase::*action)()) {
    // Monuments take no menu input, even when the other conditions hold.
    if (!m_IsVisibleByCamera || !m_IsCarCollisionCorrect || !m_IsInputEnabled || m_IsMonument)
        return false;
    for (const Ref<UIWorldSpaceViewBase>& view : m_ViewsVariants)
        (view.Get()->*action)();
    return true;
}

} // namespace game
