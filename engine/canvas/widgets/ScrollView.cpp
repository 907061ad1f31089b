/*
 * Shifts the content's anchored position by drags, wheel notches and a glide that slows down. Each
 * of these goes through MoveBy, which pulls the content back to its bounds. Drag events move the
 * content at once and add up their distance; the late frame turns that sum into a velocity, which
 * carries the content on after the drag ends. The late frame also gives the notice, so several
 * moves in a frame make one.
 */
#include "engine/canvas/widgets/ScrollView.h"

#include "engine/canvas/Rectangle.h"
#include "engine/core/Clock.h"

namespace engine {

DESCRIBE(ScrollView) {
    BASE(Component);
    FIELD(content);
    FIELD(viewport);
    FIELD(horizontal);
    FIELD(vertical);
    FIELD(isBounded);
    FIELD(hasInertia);
    FIELD(decelerationRate);
    FIELD(scrollSensitivity);
    FIELD(onValueChanged);
    STATE(velocity);
    OPERATION(VerticalPosition);
    OPERATION(SetVerticalPosition);
    OPERATION(OnBeginDrag);
    OPERATION(OnDrag);
    OPERATION(OnEndDrag);
    OPERATION(OnScroll);
}

namespace {
constexpr float k_RestingSpeed = 1;      // units a second
constexpr float k_VelocityResponse = 10; // how fast the velocity follows a drag, a second
constexpr float k_Slack = 0.01f;         // units; what rounding may put the content beyond its bounds
} // namespace

// With a view from 0 to 100 and a content from -300 to 100, 300 units are hidden and the position
// is 1; with the content from -150 it is 0.5. The slack keeps rounding from being divided by next
// to nothing.
Vec2 ScrollView::NormalizedPosition() const {
    const auto [view, whole] = ViewAndContent();
    Vec2 position(0);
    for (const int axis : {0, 1})
        if (const float hidden = whole.Size()[axis] - view.Size()[axis]; hidden > k_Slack)
            position[axis] = (view.min[axis] - whole.min[axis]) / hidden;
    return position;
}

bool ScrollView::Takes(PointerGesture gesture) const {
    return content && (gesture == PointerGesture::Drag || gesture == PointerGesture::Scroll);
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    m_IsDragging = IsActiveAndEnabled();
    m_Dragger = event.pointerId;
    m_LastPointer = event.position;
    StopMovement();
}

// Both points are taken into the space of the content's parent, so the content follows the pointer
// whatever the scale of the canvas.
void ScrollView::OnDrag(const PointerEvent& event) {
    if (event.pointerId != m_Dragger)
        return;
    // The last pointer moves on even when the drag is not followed, so a later event does not jump
    // by the distance missed.
    const std::optional<Vec2> from = InContentsParent(std::exchange(m_LastPointer, event.position));
    if (!m_IsDragging || !from)
        return;
    const Vec2 distance = (*InContentsParent(event.position) - *from) * Axes();
    m_DraggedInFrame += distance;
    MoveBy(distance);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    // Another finger that lifts does not end the drag.
    m_IsDragging &= event.pointerId != m_Dragger;
}

void ScrollView::OnScroll(const PointerEvent& event) {
    // A view that does not scroll vertically lets the ordinary wheel move it sideways: a notch of
    // 1 in y becomes 1 in x.
    const Vec2 notches = vertical ? Vec2(event.scroll.x, -event.scroll.y) : Vec2(event.scroll.x + event.scroll.y, 0);
    StopMovement();
    MoveBy(notches * scrollSensitivity * Axes());
}

void ScrollView::OnDisable() {
    m_IsDragging = false;
    StopMovement();
}

void ScrollView::OnLateFrame() {
    const float seconds = Clock::UnscaledFrameTime();
    // Emptied before any return, so that a skipped frame does not leave its distance to the next
    // one.
    const Vec2 dragged = std::exchange(m_DraggedInFrame, Vec2(0));
    if (!content || seconds <= 0)
        return;
    if (!hasInertia) {
        StopMovement();
    } else if (m_IsDragging) {
        // Follows the drag smoothly, so one uneven frame does not decide the glide. In 0.02
        // seconds it covers a fifth of the difference: from 0 towards 500 it reaches 100.
        velocity = Lerp(velocity, dragged / seconds, seconds * k_VelocityResponse);
    } else {
        // The power makes the slowing independent of the frame rate: at 0.135, 1000 units a second
        // become 135 after one second, in however many frames. It never reaches zero by itself,
        // hence the resting speed.
        velocity *= std::pow(decelerationRate, seconds) * Axes();
        if (Length(velocity) < k_RestingSpeed)
            StopMovement();
    }
    // Called even with no distance, since the content or the view may have changed size and the
    // bounds must hold again.
    MoveBy(m_IsDragging ? Vec2(0) : velocity * seconds);
    // Compared with the position announced last, so a move made by other code is noticed as well.
    if (std::exchange(m_AnnouncedPosition, content->anchoredPosition) != content->anchoredPosition)
        onValueChanged.Raise(NormalizedPosition());
}

std::pair<Rect, Rect> ScrollView::ViewAndContent() const {
    const Placement parent = content->ParentPlace();
    const Rect whole = [&] {
        const Placement place = content->Within({.area = parent.area});
        return place.area.Transformed(place.toCanvas);
    }();
    const Object& window = viewport ? viewport->GetObject() : GetObject();
    // Directly under the window, the parent's area is the view. It also stands in when the parent
    // gives no point for the screen, so the inverse below is not taken then.
    if (content->GetObject().Parent() == &window || !parent.FromScreen(Vec2(0)))
        return {parent.area, whole};
    const Placement view = Placement::Of(window);
    return {view.area.Transformed(glm::inverse(parent.toCanvas) * view.toCanvas), whole};
}

std::optional<Vec2> ScrollView::InContentsParent(Vec2 pixel) const {
    const Placement parent = content->ParentPlace();
    const std::optional<Vec2> point = parent.FromScreen(pixel);
    return point && parent.isMirrored ? Vec2(-point->x, point->y) : point;
}

void ScrollView::MoveBy(Vec2 distance) {
    content->anchoredPosition += distance;
    if (!isBounded)
        return;
    const auto [view, whole] = ViewAndContent();
    for (const int axis : {0, 1}) {
        // A content that is smaller than the view lies where its pivot says.
        const float spare = std::max(0.0f, view.Size()[axis] - whole.Size()[axis]);
        // A view of 100 and a content of 40 leave 60 to spare. With a pivot of 1 all of it counts
        // below the content, which so comes to lie at the upper end; with 0.5 it lies in the
        // middle.
        const float low = whole.min[axis] - spare * content->pivot[axis];
        const float high = whole.max[axis] + spare * (1 - content->pivot[axis]);
        const float back = low > view.min[axis] ? view.min[axis] - low : std::max(0.0f, view.max[axis] - high);
        // Without the slack, a rounding error at the edge would end the glide on that axis.
        if (Axes()[axis] == 0 || std::abs(back) < k_Slack)
            continue;
        content->anchoredPosition[axis] += back;
        velocity[axis] = 0;
    }
}

void ScrollView::ScrollTo(int axis, float share) {
    const auto [view, whole] = ViewAndContent();
    const float hidden = whole.Size()[axis] - view.Size()[axis];
    Vec2 distance(0);
    // With a view from 0 to 100 and a content from -300 to 100, a share of 0.5 moves it by 150, to
    // begin at -150.
    if (hidden > 0)
        distance[axis] = view.min[axis] - share * hidden - whole.min[axis];
    velocity[axis] = 0;
    MoveBy(distance);
}

} // namespace engine
