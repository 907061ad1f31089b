/*
 * Builds a placement by walking up an object's parents and applying each rectangle on the way back
 * down, starting from the ground of a canvas that does not keep its place.
 */
#include "engine/canvas/Placement.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"

namespace engine {

Placement Placement::Of(const Object& object) {
    if (const Ref<Canvas> canvas = object.Get<Canvas>(); canvas && !canvas->keepsPlace)
        return canvas->Ground().Below(object);
    return (object.Parent() ? Of(*object.Parent()) : Placement()).Below(object);
}

Placement Placement::Below(const Object& child) const {
    const Ref<Rectangle> rectangle = child.Get<Rectangle>();
    return rectangle ? rectangle->Within(*this) : *this;
}

std::optional<Vec2> Placement::FromScreen(Vec2 pixel) const {
    const Mat3 toScreen = ToScreen();
    if (std::abs(glm::determinant(toScreen)) < 1e-12f)
        return std::nullopt;
    return Transform(glm::inverse(toScreen), pixel);
}

void Placement::MoveToWholePixel() {
    const Vec2 pixel(ToScreen()[2]);
    // The shift is found in pixels and divided by the canvas's scale, which is taken as equal in x
    // and y and unturned: at 2 pixels per unit, 10.6 reaches 11 by adding 0.2.
    toCanvas[2] += Vec3((glm::round(pixel) - pixel) / canvasToScreen[0][0], 0);
}

} // namespace engine
