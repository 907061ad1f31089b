// Moves a content behind a viewport, by drag and wheel. Let go, it glides on, also while time is frozen. The viewport
// needs a Mask to hide the rest, and a graphic that takes the pointer to be dragged where the content has none.
#pragma once

#include "engine/canvas/Rect.h"
#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/scene/Component.h"
#include "engine/scene/WiredEvent.h"

namespace engine {

class Rectangle;

class ScrollView : public Component, public PointerHandler {
    DESCRIBED(ScrollView)

    // 0 with the content's left or lower end in view, 1 with the other; 0 for one that fits.
    Vec2 NormalizedPosition() const;
    float VerticalPosition() const { return NormalizedPosition().y; }
    void SetVerticalPosition(float share) { ScrollTo(1, share); }
    void StopMovement() { velocity = Vec2(0); }
    bool IsDragging() const { return m_IsDragging; }

    // A child that takes these gestures itself may hand them on.
    bool Takes(PointerGesture gesture) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

    Ref<Rectangle> content;
    Ref<Rectangle> viewport; // none: its own rectangle
    bool horizontal = false;
    bool vertical = true;
    bool isBounded = true; // the content's ends stay at or beyond the viewport's
    bool hasInertia = true;
    float decelerationRate = 0.135f; // the share of the velocity that is left after a second
    float scrollSensitivity = 96;    // units for a notch of the wheel
    // With the normalized position, in a frame in which the content has moved.
    WiredEvent<Vec2> onValueChanged;

    Vec2 velocity{0.0f}; // of the content's anchored position, units a second

private:
    void OnDisable() override;
    void OnLateFrame() override;

    Vec2 Axes() const { return {horizontal, vertical}; }
    // The viewport and the content in the space in which the anchored position counts.
    std::pair<Rect, Rect> ViewAndContent() const;
    std::optional<Vec2> InContentsParent(Vec2 pixel) const;
    void MoveBy(Vec2 distance);
    void ScrollTo(int axis, float share);

    bool m_IsDragging = false;
    int m_Dragger = 0; // the one that began last; other fingers may rest there
    Vec2 m_LastPointer{0.0f};
    Vec2 m_DraggedInFrame{0.0f};
    Vec2 m_AnnouncedPosition{0.0f};
};

} // namespace engine
