// A value in a range, shown by a fill and a handle and set by pressing or dragging along its rectangle. One that is not
// interactable is a bar.
#pragma once

#include "engine/canvas/widgets/Selectable.h"

namespace engine {

class Rectangle;

class Slider : public Selectable {
    DESCRIBED(Slider)

    float Value() const { return value; }
    // The value is held to the range. The notice comes at once, and only if it has changed.
    void SetValue(float newValue);
    void SetValueWithoutNotice(float newValue);
    // From 0 at one end of the range to 1 at the other.
    float NormalizedValue() const { return InverseLerp(minValue, maxValue, value); }
    void SetRange(float least, float most);

    bool Takes(PointerGesture gesture) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    bool FollowsAtOnce() const override { return true; }

    bool wholeNumbers = false;
    bool isVertical = false;
    // Stretched over the value's share of its parent; if its image has a fill, that shows the share instead.
    Ref<Rectangle> fillRect;
    Ref<Rectangle> handleRect; // anchored at the value's share of its parent
    WiredEvent<float> onValueChanged;

private:
    void OnCreate() override { SetValueWithoutNotice(value); }

    float minValue = 0;
    float maxValue = 1;
    float value = 0;
};

} // namespace engine
