/*
 * Makes and drives the prompt for things that can be picked up. Create copies the shared template
 * and sets its icons; after that the owner's conditions are merely stored by UpdateVisualsData and
 * take effect when ValidatePopupMode runs.
 */
#include "game/ui/prompts/UIPickupDroppedPackage.h"

#include "engine/canvas/Image.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIPickupDroppedPackage) {
    BASE(UIGameplayInteractionsBase);
    FIELD(m_Icons);
    FIELD(m_ThingSprites);
}

Ref<UIPickupDroppedPackage> UIPickupDroppedPackage::Create(Object& followTarget, Delegate<void()> onPickUp,
                                                           Thing thing) {
    const auto prompt =
        CopyOf(UIManager::UIDroppedPackagePopup(), followTarget, std::move(onPickUp)).As<UIPickupDroppedPackage>();
    // The sprites must be listed in the order of Thing: Scrap, for instance, takes index 1.
    if (prompt)
        for (const Ref<Image>& icon : prompt->m_Icons)
            icon->sprite = prompt->m_ThingSprites[size_t(thing)];
    return prompt;
}

void UIPickupDroppedPackage::UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect,
                                               bool isPackageReadyToPickup, bool isProperCarVelocity) {
    m_IsVisibleByCamera = isVisibleByCamera;
    m_IsCarCollisionCorrect = isCarCollisionCorrect;
    m_IsPackageReadyToPickup = isPackageReadyToPickup;
    m_IsProperCarVelocity = isProperCarVelocity;
}

void UIPickupDroppedPackage::ValidatePopupMode() {
    Fade(MayShow());
    // While the prompt may not show, the view is left as it was, so the fade does not switch its
    // look.
    if (MayShow())
        SetViewVisible(IsEngaged() && m_IsPackageReadyToPickup ? 1 : 0);
}

void UIPickupDroppedPackage::OnAccept(InputAction&) {
    // Otherwise the input stays enabled.
    if (m_IsVisibleByCamera && IsEngaged())
        m_IsInputEnabled = false;
}

} // namespace game
