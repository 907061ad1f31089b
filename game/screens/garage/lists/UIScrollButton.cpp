/*
 * Scales a carousel element's icon by its distance from the selected point and passes drags to the
 * scroll view and the list. Two factors make up the scale: one that ApplyScale works out in each
 * late frame, and one that the show and hide tweens drive between 0 and 1. Init must come first,
 * as drags are refused and scaling is skipped until the scroll view and the point are known.
 */
#include "game/screens/garage/lists/UIScrollButton.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace game {

DESCRIBE(UIScrollButton) {
    BASE(Component);
    FIELD(m_Icon);
    FIELD(m_IconOutline);
    FIELD(m_ScaleUpValue);
    FIELD(m_ScaleUpDistance);
    FIELD(m_ShownWhenSelected);
    FIELD(m_HiddenWhenSelected);
    FIELD(m_Tinted);
    FIELD(m_SelectedColor);
    FIELD(m_DefaultColor);
    OPERATION(CurrentScaleMultiplier);
}

namespace {
constexpr float k_ShowUpSeconds = 0.1f;
constexpr float k_FullSizeShare = 0.2f; // of the distance, within which it has its full size
} // namespace

void UIScrollButton::OnCreate() {
    // The authored scale is read once from x and applied to all axes later, so the icon is taken
    // to be uniform.
    m_BaseScale = m_Icon->LocalScale().x;
    Get<Button>()->onClick.Subscribe({this, [this] {
                                          if (!m_IsDragDetected)
                                              OnButtonClicked();
                                      }});
}

void UIScrollButton::Init(IScrollOwner& owner, Ref<ScrollView> scroll, Ref<Rectangle> selectedPoint) {
    ScrollOwner = &owner;
    Scroll = scroll;
    m_SelectedPoint = selectedPoint;
    RectTr = Get<Rectangle>();
    SetSelected(false);
}

void UIScrollButton::SetSelected(bool isSelected) {
    for (const Ref<Object>& look : m_ShownWhenSelected)
        look->SetActive(isSelected);
    for (const Ref<Object>& look : m_HiddenWhenSelected)
        look->SetActive(!isSelected);
    for (const Ref<Graphic>& graphic : m_Tinted)
        graphic->color = isSelected ? m_SelectedColor : m_DefaultColor;
}

Vec2 UIScrollButton::OffsetToSelectedPoint() const {
    return m_SelectedPoint->CanvasPosition() - RectTr->CanvasPosition();
}

void UIScrollButton::ApplyScale() {
    if (!m_SelectedPoint)
        return;
    // With the defaults of 1.2 and 200, 30 units away gives a share of 0.15, which counts as 0 and
    // yields 1.2; 100 units gives 0.5 and 1.1; from 200 on it is 1. The base scale multiplies the
    // result.
    const float share = Clamp01(Length(OffsetToSelectedPoint()) / m_ScaleUpDistance);
    m_DistanceScale = m_BaseScale * Lerp(m_ScaleUpValue, 1, share < k_FullSizeShare ? 0 : share);
    for (const Ref<Object>& icon : {m_Icon, m_IconOutline})
        if (icon)
            icon->SetLocalScale(Vec3(CurrentScaleMultiplier()));
}

void UIScrollButton::ShowUp() {
    m_ShowUpScale = 0;
    // ApplyScale would shrink the icon no sooner than the late frame, so it is hidden here at
    // once.
    m_Icon->SetLocalScale(Vec3(0));
    ScaleTo(1);
}

void UIScrollButton::HideDown(Delegate<void()> onComplete) {
    Tween& tween = ScaleTo(0);
    if (onComplete)
        tween.OnComplete(onComplete);
}

Tween& UIScrollButton::ScaleTo(float showUpScale) {
    // Two tweens must not drive m_ShowUpScale together. The new one goes on from the value
    // reached.
    if (m_ShowUpTween)
        m_ShowUpTween->Kill();
    m_ShowUpTween = Tween::Start(*this, TweenClock::Unscaled).To(m_ShowUpScale, showUpScale, k_ShowUpSeconds);
    return *m_ShowUpTween;
}

void UIScrollButton::OnBeginDrag(const PointerEvent& event) {
    m_IsDragDetected = true;
    Scroll->OnBeginDrag(event);
    // The list drops its snap tween here, which would otherwise pull against the finger.
    ScrollOwner->OnDragStarted();
}

void UIScrollButton::OnDrag(const PointerEvent& event) {
    Scroll->OnDrag(event);
}

void UIScrollButton::OnEndDrag(const PointerEvent& event) {
    m_IsDragDetected = false;
    // The scroll view goes first, because its dragging state is tested next and the list reads its
    // velocity in OnDragEnded.
    Scroll->OnEndDrag(event);
    if (!Scroll->IsDragging()) // else another finger goes on
        ScrollOwner->OnDragEnded();
}

} // namespace game
