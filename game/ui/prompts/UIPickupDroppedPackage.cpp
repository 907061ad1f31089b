#include "game/ui/prompts/UIPickupDroppedPackage.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIPickupDroppedPackage) {
    BASE(UIGameplayInteractionsBase);
    FIELD(m_Icons);
    FIELD(m_ThingSprites);
    FIELD(m_Number);
}

Ref<UIPickupDroppedPackage> UIPickupDroppedPackage::Create(Object& followTarget, Delegate<void()> onPickUp,
                                                           Thing thing) {
    const auto prompt =
        CopyOf(UIManager::UIDroppedPackagePopup(), followTarget, std::move(onPickUp)).As<UIPickupDroppedPackage>();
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
    const bool isOffered = IsEngaged() && m_IsPackageReadyToPickup;
    const bool isShown = MayShow() && !UIManager::IsBlurHeld() && (HasTheMarker() || isOffered);
    Fade(isShown);
    if (!isShown)
        return;
    SetViewVisible(isOffered ? 1 : 0);
    ShowNumber();
}

// The first of those around it that has one itself.
bool UIPickupDroppedPackage::HasTheMarker() {
    m_Speaker = this;
    for (const UIPickupDroppedPackage* other : s_Shown) {
        if (other == this)
            break;
        if (other->m_Speaker == other && other->MayShow() && other->FollowTarget() && FollowTarget() &&
            other->m_Icons[0]->sprite == m_Icons[0]->sprite &&
            Distance(other->FollowTarget()->Position(), FollowTarget()->Position()) < k_Together) {
            m_Speaker = other;
            break;
        }
    }
    return m_Speaker == this;
}

void UIPickupDroppedPackage::ShowNumber() const {
    if (!m_Number)
        return;
    const auto number = std::ranges::count(s_Shown, this, &UIPickupDroppedPackage::m_Speaker);
    m_Number->GetObject().Parent()->SetActive(number > 1);
    if (number > 1)
        m_Number->text = Format("{}", number);
}

void UIPickupDroppedPackage::OnAccept(InputAction&) {
    if (m_IsVisibleByCamera && IsEngaged())
        m_IsInputEnabled = false;
}

} // namespace game
