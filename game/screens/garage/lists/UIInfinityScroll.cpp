/*
 * Lets a finite row or column of elements scroll without end. An element past a border is moved to
 * the other end of the layout and counted in m_OverloadItems, which the margins take into account;
 * once no drag holds the list, that count becomes a shift of the content and returns to zero. When
 * the speed falls low enough, the nearest element is selected and a tween brings it to the
 * selected point. m_IsDragging and m_IsSnapping decide which of these steps may run.
 */
#include "game/screens/garage/lists/UIInfinityScroll.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/LayoutGroup.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace game {

DESCRIBE(UIInfinityScroll) {
    BASE(Component);
    FIELD(m_ScrollContent);
    FIELD(m_ScrollRect);
    FIELD(m_ContentLayoutGroup);
    FIELD(m_SelectedElementPoint);
    FIELD(m_IsVertical);
    STATE(m_CurrentElementIndex);
    OPERATION(ElementsCount);
    OPERATION(IsAtRest);
}

namespace {
constexpr float k_SnapSeconds = 0.2f;
constexpr float k_SideMargin = 20;
constexpr float k_Still = 1; // units a second, or units
} // namespace

void UIInfinityScroll::OnCreate() {
    m_Buttons = GetObject().FindAllInChildren<UIScrollButton>();
}

void UIInfinityScroll::OnEnable() {
    // m_IsVertical serves as the index of the axis: false is 0, or x, and true is 1, or y.
    m_ScrollContent->anchoredPosition[m_IsVertical] = 0;
    ApplyMargins();
}

// A drag or tween cut short must not leave its flag behind: with m_IsSnapping still set, OnFrame
// would keep returning early.
void UIInfinityScroll::OnDisable() {
    m_IsDragging = false;
    StopSnapping();
}

void UIInfinityScroll::ForgetWrapping() {
    // FirstElementId has to match the sibling order again, or the next wrap would take an element
    // from the middle.
    m_CurrentElementIndex = m_OverloadItems = FirstElementId = 0;
    ApplyMargins();
}

void UIInfinityScroll::OnFrame() {
    // Wrapping takes indices modulo the number of elements, so an empty list must stop here.
    if (m_Buttons.empty() || m_IsSnapping)
        return;
    OverrideBorders();
    if (m_OverloadItems != 0 && !m_IsDragging)
        AdjustScrollToOverloadItems();
    const float speed = Length(m_ScrollRect->velocity);
    const bool wasMoving = std::exchange(m_IsMoving, speed > 0); // the mouse's wheel stops a list dead
    // wasMoving also catches a list that drops to zero speed within one frame. A slow drag gets
    // here too, and then the selection follows the finger without a snap.
    if ((m_IsMoving || wasMoving) && speed < m_Parameters.VelocitySnapBorder) {
        if (!m_IsDragging)
            m_ScrollRect->StopMovement();
        StartRoutine(SettleAtEndOfFrame(!m_IsDragging));
    }
}

Routine UIInfinityScroll::SettleAtEndOfFrame(bool snaps) {
    co_await EndOfFrame{};
    FindClosestElement();
    if (snaps)
        SnapToCurrentButton(false);
}

void UIInfinityScroll::OnDragStarted() {
    m_IsDragging = true;
    StopSnapping();
}

void UIInfinityScroll::OnDragEnded() {
    m_IsDragging = false;
    // A list let go at a standstill may give OnFrame no movement to notice, so it is settled here.
    // A faster one is left to OnFrame, which waits until it is below the border.
    if (Length(m_ScrollRect->velocity) < k_Still) {
        FindClosestElement();
        SnapToCurrentButton(false);
    }
}

void UIInfinityScroll::StopCoasting() {
    if (m_IsMoving && !m_IsDragging)
        SnapToCurrentButton(false);
}

bool UIInfinityScroll::IsAtRest() const {
    return !m_IsDragging && !m_IsSnapping && m_ScrollRect->velocity == Vec2(0) && Length(GetSnapDelta()) < k_Still;
}

void UIInfinityScroll::FindClosestElement() {
    // m_Buttons keeps its order however the siblings rotate, so an index stays with its element.
    // skipSnap is true because the callers here snap for themselves.
    const auto closest = std::ranges::min_element(
        m_Buttons, {}, [](const auto& button) { return LengthSquared(button->OffsetToSelectedPoint()); });
    if (const int index = int(closest - m_Buttons.begin()); index != m_CurrentElementIndex)
        SelectElement(index, true, false);
}

void UIInfinityScroll::SnapToCurrentButton(bool instant) {
    m_ScrollRect->StopMovement();
    // Otherwise the next frame could take this stop for the end of a movement and settle again.
    m_IsMoving = false;
    const bool wasSnapping = m_IsSnapping;
    StopSnapping();
    // What has wrapped is settled first: later it would move the content under the tween.
    m_IsSnapping = true;
    // OnFrame skips the borders during a snap, so an interrupted one may have left elements to
    // wrap.
    if (wasSnapping)
        OverrideBorders();
    AdjustScrollToOverloadItems();

    Vec2& position = m_ScrollContent->anchoredPosition;
    if (instant) {
        position += GetSnapDelta();
        m_IsSnapping = false;
        return;
    }
    m_SnapTween = Tween::Start(*this, TweenClock::Unscaled)
                      .To(position, position + GetSnapDelta(), k_SnapSeconds)
                      .OnComplete([this] { m_IsSnapping = false; });
}

void UIInfinityScroll::StopSnapping() {
    if (m_SnapTween)
        m_SnapTween->Kill();
    m_IsSnapping = false;
}

Vec2 UIInfinityScroll::GetSnapDelta() const {
    if (m_Buttons.empty())
        return Vec2(0);
    // The offset is in canvas units, the position in the parent's. A difference needs no
    // translation, so the 2x2 part is enough: under a parent scaled by 2, an offset of 100 becomes
    // 50.
    const glm::mat2 parentToCanvas(m_ScrollContent->ParentPlace().toCanvas);
    return glm::inverse(parentToCanvas) * m_Buttons.at(m_CurrentElementIndex)->OffsetToSelectedPoint();
}

void UIInfinityScroll::OverrideBorders() {
    const float top = float(m_Parameters.OverloadTopBorder), bottom = float(m_Parameters.OverloadBotBorder);
    if (m_IsVertical) {
        // With the default parameters ten elements cover 2405 units, which leaves 662.5 unseen at
        // each end, so wrapping begins 262.5 from the middle.
        const float area = m_Parameters.Pitch() * float(ElementsCount()) - m_Parameters.Spacing;
        const float unseen = area / 2 - k_HalfScreenHeight; // at each end, while the elements are centred
        // Measured anew for the second test, since a wrap rebuilds the layout.
        const auto pastMiddle = [this] { return MidScrollPos() - m_ScrollContent->Size().y / 2; };
        if (pastMiddle() > unseen - bottom)
            OverloadBot();
        if (pastMiddle() < top - unseen)
            OverloadTop();
    } else if (!m_IsSnapping) {
        if (MidScrollPos() > top)
            OverloadTop();
        if (MidScrollPos() < -bottom)
            OverloadBot();
    }
}

void UIInfinityScroll::OverloadTop() {
    // With five elements and the first being 0, (0 + 5 - 1) % 5 picks 4, the last in the layout,
    // which then becomes the first.
    FirstElementId = (FirstElementId + ElementsCount() - 1) % ElementsCount();
    m_Buttons[FirstElementId]->GetObject().SetSiblingIndex(0);
    m_Buttons[FirstElementId]->ShowUp();
    ++m_OverloadItems;
    RefreshPadding();
}

void UIInfinityScroll::OverloadBot() {
    m_Buttons[FirstElementId]->GetObject().SetAsLastSibling();
    m_Buttons[FirstElementId]->ShowUp();
    FirstElementId = (FirstElementId + 1) % ElementsCount();
    --m_OverloadItems;
    RefreshPadding();
}

void UIInfinityScroll::AdjustScrollToOverloadItems() {
    // One element wrapped to the front moves a horizontal list by -242.5 and a vertical one by
    // +242.5 at the default pitch.
    m_ScrollContent->anchoredPosition[m_IsVertical] +=
        float(m_IsVertical ? m_OverloadItems : -m_OverloadItems) * m_Parameters.Pitch();
    m_OverloadItems = 0;
    RefreshPadding();
}

void UIInfinityScroll::RefreshPadding() {
    ApplyMargins();
    if (!m_IsDragging && !m_IsSnapping && m_ScrollRect->velocity == Vec2(0))
        m_ScrollContent->anchoredPosition += GetSnapDelta();
}

void UIInfinityScroll::ApplyMargins() {
    const float wrapped = m_Parameters.Pitch() * float(m_OverloadItems);
    // One element wrapped to the front takes its pitch off this margin, 2500 - 242.5 = 2257.5, so
    // those behind it still start at 2500.
    const float before = float(m_Parameters.BaseTopContentSpace) - wrapped;
    const float after = float(m_Parameters.BaseBotContentSpace) - wrapped;
    m_ContentLayoutGroup->padding = m_IsVertical ? Sides{k_SideMargin, k_SideMargin, before, after}
                                                 : Sides{before, after, k_SideMargin, k_SideMargin};
    m_ContentLayoutGroup->Rebuild();
}

} // namespace game
