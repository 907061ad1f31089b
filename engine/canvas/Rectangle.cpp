/*
 * Computes where a rectangle lies from its anchors, pivot and offsets. Queries first get the
 * parent's placement, which walks up to the canvas, and then lay this rectangle within it; nothing
 * is cached, so each call sees the present fields. Points are turned back into local ones by way
 * of the screen, since that is where the check for a scale of nothing sits.
 */
#include "engine/canvas/Rectangle.h"

#include "engine/canvas/Canvas.h"

namespace engine {

DESCRIBE(Rectangle) {
    BASE(Component);
    FIELD(anchorMin);
    FIELD(anchorMax);
    FIELD(pivot);
    FIELD(anchoredPosition);
    FIELD(sizeDelta);
    FIELD(mirroring);
    FIELD(keepsToPixels);
    OPERATION(Size);
    OPERATION(CanvasPosition);
}

Vec2 Rectangle::Size() const {
    // With equal anchors the parent's size would be multiplied by zero, so the walk up is spared.
    return anchorMin == anchorMax ? sizeDelta : ParentPlace().area.Size() * (anchorMax - anchorMin) + sizeDelta;
}

void Rectangle::SetCanvasPosition(Vec2 position) {
    const Placement parent = ParentPlace();
    const Vec2 now = Within(parent).toCanvas[2];
    if (const std::optional<Vec2> from = parent.FromScreen(Transform(parent.canvasToScreen, now))) {
        // It has a value whenever `from` has, for both depend on the same matrix of the parent.
        const Vec2 to = *parent.FromScreen(Transform(parent.canvasToScreen, position));
        // In a mirrored parent a larger x offset moves the rectangle to the left, so the sign is
        // turned.
        anchoredPosition += (to - *from) * Vec2(parent.isMirrored ? -1 : 1, 1);
    }
}

std::array<Vec2, 4> Rectangle::Corners() const {
    const Placement place = Place();
    std::array<Vec2, 4> corners = place.area.Corners();
    for (Vec2& corner : corners)
        corner = Transform(place.toCanvas, corner);
    return corners;
}

Rect Rectangle::CanvasRect() const {
    const Placement place = Place();
    return place.area.Transformed(place.toCanvas);
}

Vec2 Rectangle::PointFromCanvas(Vec2 point) const {
    const Placement place = Place();
    return place.FromScreen(Transform(place.canvasToScreen, point)).value_or(Vec2(0));
}

bool Rectangle::ContainsScreenPoint(Vec2 pixel) const {
    const Placement place = Place();
    const std::optional<Vec2> point = place.FromScreen(pixel);
    return point && place.area.Contains(*point);
}

Placement Rectangle::ParentPlace() const {
    // A canvas on this same object comes before the parent, as in Placement::Of, so both ways give
    // the same place.
    if (const Ref<Canvas> canvas = Get<Canvas>(); canvas && !canvas->keepsPlace)
        return canvas->Ground();
    return GetObject().Parent() ? Placement::Of(*GetObject().Parent()) : Placement();
}

Placement Rectangle::Within(const Placement& parent) const {
    const Vec2 size = parent.area.Size() * (anchorMax - anchorMin) + sizeDelta;
    Vec2 origin = parent.area.At(anchorMin + (anchorMax - anchorMin) * pivot) + anchoredPosition;
    Vec2 share = pivot;
    if (parent.isMirrored) {
        // Reflects the pivot about the middle of the parent: between -50 and 50, an x of 30
        // becomes -30. The pivot's share flips too, or the area would stick out on the wrong side
        // of it.
        origin.x = parent.area.min.x + parent.area.max.x - origin.x;
        share.x = 1 - share.x;
    }
    const Vec3 right = GetObject().LocalRotation() * k_Right * GetObject().LocalScale().x;
    const Vec3 up = GetObject().LocalRotation() * k_Up * GetObject().LocalScale().y;
    return {.area = {-size * share, size * (1.0f - share)},
            .toCanvas = parent.toCanvas * Mat3(Vec3(Vec2(right), 0), Vec3(Vec2(up), 0), Vec3(origin, 1)),
            .canvasToScreen = parent.canvasToScreen,
            .isMirrored = mirroring == Mirroring::AsParent
                              ? parent.isMirrored
                              : mirroring == Mirroring::WithLanguage && Canvas::IsReadFromTheRight(),
            .keepsToPixels = keepsToPixels};
}

} // namespace engine
