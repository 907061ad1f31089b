/*
 * Keeps a value within its range and places the fill and the handle by its share of that range.
 * Pressing and dragging turn the pointer's place along the track into a value, which takes the
 * same way through SetValue as one set by code.
 */
#include "engine/canvas/widgets/Slider.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"

namespace engine {

DESCRIBE(Slider) {
    BASE(Selectable);
    FIELD(minValue);
    FIELD(maxValue);
    FIELD(value);
    FIELD(wholeNumbers);
    FIELD(isVertical);
    FIELD(fillRect);
    FIELD(handleRect);
    FIELD(onValueChanged);
    OPERATION(SetValue);
}

void Slider::SetValue(float newValue) {
    const float before = value;
    SetValueWithoutNotice(newValue);
    if (value != before)
        onValueChanged.Raise(value);
}

void Slider::SetValueWithoutNotice(float newValue) {
    // A value that is not a number would pass through the clamp, so it becomes the minimum.
    value = std::isnan(newValue) ? minValue : Clamp(wholeNumbers ? std::rint(newValue) : newValue, minValue, maxValue);
    // False is 0, the x axis; true is 1, the y axis.
    const int axis = isVertical;
    const float share = NormalizedValue();
    if (const Ref<Image> image = fillRect ? fillRect->Get<Image>() : nullptr; image && image->fill != ImageFill::None) {
        image->fillAmount = share;
    } else if (fillRect) {
        fillRect->anchorMin[axis] = 0;
        fillRect->anchorMax[axis] = share;
    }
    if (handleRect)
        handleRect->anchorMin[axis] = handleRect->anchorMax[axis] = share;
}

void Slider::SetRange(float least, float most) {
    minValue = least;
    maxValue = most;
    // The same value has another share in a new range, so the parts are placed again; a notice
    // follows only if the value had to move.
    SetValue(value);
}

bool Slider::Takes(PointerGesture gesture) const {
    return gesture != PointerGesture::Scroll && IsInteractable();
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    // The track is the parent's area, for the handle and the fill themselves move with the value.
    // On a track from 0 to 200 with a range from 0 to 10, a press at 50 gives 2.5.
    const Ref<Rectangle> moved = handleRect ? handleRect : fillRect;
    const Placement track = moved ? moved->ParentPlace() : Placement::Of(GetObject());
    const int axis = isVertical;
    if (const std::optional<Vec2> point = track.FromScreen(event.position))
        SetValue(Lerp(minValue, maxValue, InverseLerp(track.area.min[axis], track.area.max[axis], (*point)[axis])));
}

} // namespace engine
