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
    OPERATION(Size);
}

Rect Rectangle::Area(const Rect& parentArea) const {
    const Vec2 size = InParent(parentArea).Size();
    return {-size * pivot, size * (1.0f - pivot)};
}

Mat3 Rectangle::ToParent(const Rect& parentArea) const {
    const Vec3 right = GetObject().LocalRotation() * k_Right * GetObject().LocalScale().x;
    const Vec3 up = GetObject().LocalRotation() * k_Up * GetObject().LocalScale().y;
    return {Vec3(Vec2(right), 0), Vec3(Vec2(up), 0), Vec3(InParent(parentArea).At(pivot), 1)};
}

Rect Rectangle::ParentArea() const {
    for (Ref<Object> object = &GetObject(); object; object = object->Parent()) {
        if (const Ref<Rectangle> rectangle = object->Get<Rectangle>(); rectangle && rectangle != this)
            return rectangle->Area(rectangle->ParentArea());
        if (object->Get<Canvas>())
            return Canvas::Area();
    }
    return {};
}

Rect Rectangle::InParent(const Rect& parentArea) const {
    return {parentArea.At(anchorMin) + anchoredPosition - sizeDelta * pivot,
            parentArea.At(anchorMax) + anchoredPosition + sizeDelta * (1.0f - pivot)};
}

} // namespace engine
