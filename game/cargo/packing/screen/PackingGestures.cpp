/*
 * Turns pointer input on the stage's picture into calls on the panel and on the stage's rotation.
 * The moment of the press decides whether the gesture belongs to the stage, and m_Touch holds that
 * until release. With the mouse, placing happens on the press itself; in the touch layout, Update
 * follows the finger from frame to frame. Swipes are also left in static fields, where a recorder
 * can fetch them.
 */
#include "game/cargo/packing/screen/PackingGestures.h"

#include "engine/input/Input.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/cargo/packing/screen/StageView.h"
#include "game/cargo/packing/screen/TouchInputPackingOverlay.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/input/InputController.h"

namespace game {

DESCRIBE(PackingGestures) {
    FIELD(m_PackingViewArea);
    FIELD(m_TouchInput);
    FIELD(m_ConfirmClickRadiusPx);
    FIELD(m_SwipeThresholdPx);
    FIELD(m_TouchRotationDegreesPerPx);
    FIELD(m_TouchRotationInvert);
}

void PackingGestures::Update(UIPackingPanelView& panel) {
    const PointerState& pointer = Input::Pointer();
    if (pointer.wentDown) {
        // A press that dismisses a bubble or a pop-up isn't meant for the stage either.
        const bool isOnStage = InputController::ActiveInput() == InputType::Packing &&
                               m_PackingViewArea->IsBare(pointer.position) &&
                               !m_TouchInput->IsOverInteractiveArea(pointer.position);
        // A press that begins elsewhere stays None, so dragging it onto the stage later does
        // nothing.
        m_Touch = isOnStage ? Touch::Pressed : Touch::None;
        m_TouchSwipeStart = pointer.position;
        if (!isOnStage)
            ForgetClick();
        else if (!InputController::UseTouchLayout() && panel.IsPlacing())
            HandleMouseClickPlacement(panel, pointer.position);
    } else if (!pointer.isDown) {
        m_Touch = Touch::None;
    } else if (m_Touch != Touch::None && InputController::UseTouchLayout()) {
        HandleTouchSwipe(panel, pointer.position);
    }
}

void PackingGestures::HandleMouseClickPlacement(UIPackingPanelView& panel, Vec2 pixel) {
    const std::optional<Vec3> point = m_PackingViewArea->PointOnBedFloor(pixel);
    const std::optional<Vec2i> cell = point ? PackingBed::FindNearestCargoCellXZ(*point) : std::nullopt;
    // A click that hits no cell neither moves the package nor replaces the remembered click.
    if (!cell)
        return;
    // Both tests must hold. With a radius of 30, a second click 20 right and 10 down of the first
    // is about 22 pixels away and confirms; one 40 pixels away places again, even in the same
    // cell.
    if (m_LastPlacementClick && m_LastPlacementClick->cell == *cell &&
        Distance(m_LastPlacementClick->pixel, pixel) <= m_ConfirmClickRadiusPx)
        return panel.OnClickSelectItem();
    panel.TryPlaceSelectedAtXZ(*cell);
    m_LastPlacementClick = {pixel, *cell};
}

void PackingGestures::HandleTouchSwipe(UIPackingPanelView& panel, Vec2 pixel) {
    if (!panel.IsPlacing()) {
        PackingViewManager& packing = *PackingViewManager::ActiveInstance();
        // True in the first turning frame only. Start and anchor are taken again here, so the
        // stage doesn't jump if the finger had already moved, for example while a package was
        // still held.
        if (std::exchange(m_Touch, Touch::Turning) != Touch::Turning) {
            m_TouchSwipeStart = pixel;
            packing.BeginTouchRotation();
        }
        // Sent every frame, even for a resting finger, because an old offset expires. At 0.25
        // degrees a pixel and inverted, 100 pixels to the right give -25.
        packing.SetTouchRotation((pixel - m_TouchSwipeStart) * m_TouchRotationDegreesPerPx *
                                 (m_TouchRotationInvert ? -1.0f : 1.0f));
    } else if (m_Touch != Touch::Swiped && Distance(pixel, m_TouchSwipeStart) >= m_SwipeThresholdPx) {
        // Further movement of the same swipe is ignored, so it moves the package a single step
        // however long it gets.
        m_Touch = Touch::Swiped;
        s_PendingTouchSwipe = Normalized(pixel - m_TouchSwipeStart);
        s_PendingTouchSwipeFrame = Clock::FrameNumber();
        panel.MoveSelectedPackage(s_PendingTouchSwipe);
    }
}

Vec2 PackingGestures::ConsumePendingTouchSwipe() {
    // Cleared even when it turns out to be too old, so a swipe is never handed out twice.
    const Vec2 swipe = std::exchange<Vec2>(s_PendingTouchSwipe, Vec2(0));
    const int age = Clock::FrameNumber() - s_PendingTouchSwipeFrame;
    return age == 0 || age == 1 ? swipe : Vec2(0);
}

} // namespace game
