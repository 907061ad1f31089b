// Something of an object that tracks can move:
//   "position", "rotation" (Euler degrees), "scale", "active"
//   "Class.enabled", or "Class.field" for a described float, bool, Vec2, Vec3 or Color
// A track may name one part of it (".x" ".y" ".z", ".r" ".g" ".b" ".a"); otherwise it sets all. Truth is above 0.5.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class AnimatedValue {
public:
    // Splits "scale.x" into "scale" and 0; the part is none if the field names none.
    static std::pair<std::string_view, std::optional<int>> SplitPart(std::string_view field);

    // Throws std::runtime_error if the object has no such thing.
    AnimatedValue(Object& object, std::string_view field);

    // Does nothing once the target is gone.
    void Set(const Vec4& value) const;
    // As it was found.
    const Vec4& Rest() const { return m_Rest; }

private:
    using Writer = std::function<void(const Vec4&)>;
    void BindObject(Object& object, std::string_view field);
    void BindComponent(Component& component, std::string_view field);

    AnyRef m_Target;
    Writer m_Write;
    Vec4 m_Rest{0.0f};
};

} // namespace engine
