/*
 * Keeps one card of the packing list: the package it stands for, whether that is placed or marked
 * to be left behind, and the animation that shows this. The panel changes the flags first and then
 * calls SetAnimationState, which works out the animator's state from them and its two arguments.
 * While frames run, the card sizes its picture and plate by its distance from the middle of the
 * canvas.
 */
#include "game/cargo/packing/screen/UIPackagedItem.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Button.h"
#include "game/cargo/PackageInfo.h"
#include "game/cargo/packing/StagedPackage.h"

namespace game {

DESCRIBE(UIPackagedItem) {
    BASE(Component);
    FIELD(m_Animator);
    FIELD(AnySelectionRoot);
    FIELD(PackageImage);
    FIELD(ButtonTarget);
    FIELD(m_Plate);
    FIELD(m_ScaleUpBorder);
    STATE(PackageInfo);
    STATE(MarkedForDrop);
    OPERATION(AnimationState);
    OPERATION(IsOnGrid);
    OPERATION(OnMouseSelect);
}

namespace {

constexpr float k_LargePicture = 200, k_SmallPicture = 140;
constexpr Vec2 k_LargePlate{236, 216}, k_SmallPlate{196, 176};

} // namespace

void UIPackagedItem::SetPackageInfo(Ref<game::PackageInfo> info, int orderId, const IPackageDataId& identity) {
    PackageInfo = info;
    OrderId = orderId;
    Identity = RegisteredPackage(identity);
    PackageImage->sprite = info->PackageImage;
    SetSelected(false);
    SetAnimationState(false);
}

void UIPackagedItem::SetState(bool isPlaced) {
    m_IsPlaced = isPlaced;
    MarkedForDrop = false;
}

void UIPackagedItem::SetSelected(bool isSelected) const {
    AnySelectionRoot->SetActive(isSelected);
}

bool UIPackagedItem::IsOnGrid() const {
    // Staged is not reset when the package is taken off the bed, so a destroyed one must count as
    // absent.
    return Staged && !Staged->IsDestroyed();
}

UIPackagedItem::PackageItemAnimatorState UIPackagedItem::GetAnimationState(bool isSelected, bool isDragged) const {
    using enum PackageItemAnimatorState;
    // The order decides: the mark beats placed, and both beat selection, so a placed card looks
    // the same whether it is selected or not.
    return MarkedForDrop ? Dropped
           : m_IsPlaced  ? PlacedDown
           : !isSelected ? Unselected
           : isDragged   ? PickedUp
                         : Selected;
}

void UIPackagedItem::SetAnimationState(bool isSelected, bool isDragged) {
    const auto before = std::exchange(m_AnimationState, GetAnimationState(isSelected, isDragged));
    if (!m_Animator)
        return;
    m_Animator->SetInteger("State", int(m_AnimationState));
    // PlacedDown following PlacedDown does not fire the trigger again. Other states do, even when
    // unchanged.
    if (before != m_AnimationState || before != PackageItemAnimatorState::PlacedDown)
        m_Animator->SetTrigger("Trigger");
}

// Only a pointer comes here: the card's button takes no key.
void UIPackagedItem::OnMouseSelect() const {
    MouseSelected.Raise(OrderId);
}

void UIPackagedItem::OnFrame() {
    const float offCentre = std::abs(Get<Rectangle>()->CanvasPosition().y / Canvas::Area().Size().y - 0.5f);
    // With a border of 0.05, a card at 0.525 of the height is 0.025 off centre: smallness is 0.5,
    // the picture 170 and the plate 216 by 196.
    float smallness = Clamp01(offCentre / m_ScaleUpBorder);
    if (smallness < 0.1f)
        smallness = 0;
    PackageImage->Get<Rectangle>()->sizeDelta = Vec2(Lerp(k_LargePicture, k_SmallPicture, smallness));
    m_Plate->sizeDelta = Lerp(k_LargePlate, k_SmallPlate, smallness);
}

} // namespace game
