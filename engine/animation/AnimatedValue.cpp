/*
 * Binds a field's name to a function that writes it and to the value it had when bound. A name
 * without a dot belongs to the object itself; otherwise the text before the first dot finds a
 * component and the rest names its field. Both ways fill m_Target, m_Rest and m_Write, and a name
 * that nothing matches leaves m_Write empty, upon which the constructor throws.
 */
#include "engine/animation/AnimatedValue.h"

#include "engine/core/Text.h"
#include "engine/maths/Color.h"
#include "engine/scene/ContentReading.h"

namespace engine {

namespace {

// Kinds are compared by address, so only the exact type matches; anything else gives null and the
// caller tries the next type.
template <class T>
T* As(const Place& place) {
    return place.kind == &KindOf<T>() ? static_cast<T*>(place.address) : nullptr;
}

} // namespace

// The remainder by 4 lets colours share the indices of coordinates: "g" is at 5 in the list and
// becomes 1, just like "y". A lone ".x" is left whole, for there must be a name before the dot.
std::pair<std::string_view, std::optional<int>> AnimatedValue::SplitPart(std::string_view field) {
    constexpr std::string_view parts = "xyzwrgba";
    if (field.size() > 2 && field[field.size() - 2] == '.' && parts.find(field.back()) != parts.npos)
        return {field.substr(0, field.size() - 2), int(parts.find(field.back()) % 4)};
    return {field, std::nullopt};
}

AnimatedValue::AnimatedValue(Object& object, std::string_view field) {
    const size_t dot = field.find('.');
    if (dot == field.npos)
        BindObject(object, field);
    else if (const Ref<Component> component = FindComponentByKey(object, field.substr(0, dot)))
        BindComponent(*component, field.substr(dot + 1));
    if (!m_Write)
        throw std::runtime_error(Format("\"{}\" has no \"{}\" that can be animated", object.Name(), field));
}

void AnimatedValue::Set(const Vec4& value) const {
    // The writers hold plain references and pointers into the target, so calling one after the
    // target has gone would write to freed memory.
    if (m_Target)
        m_Write(value);
}

void AnimatedValue::BindObject(Object& object, std::string_view field) {
    m_Target = AnyRef(&object);
    if (field == "position") {
        m_Rest = Vec4(object.LocalPosition(), 0);
        m_Write = [&object](const Vec4& value) { object.SetLocalPosition(Vec3(value)); };
    } else if (field == "rotation") {
        // An angle of 350 becomes -10, so a blend to 10 turns by 20 degrees and not by 340.
        const Vec3 euler = object.LocalEuler(); // around 0, so that a blend takes the short way
        m_Rest = Vec4(DeltaAngle(0, euler.x), DeltaAngle(0, euler.y), DeltaAngle(0, euler.z), 0);
        m_Write = [&object](const Vec4& value) { // at rest it leaves the colliders below in peace
            if (const Quat rotation = FromEuler(Vec3(value)); rotation != object.LocalRotation())
                object.SetLocalRotation(rotation);
        };
    } else if (field == "scale") {
        m_Rest = Vec4(object.LocalScale(), 0);
        m_Write = [&object](const Vec4& value) { object.SetLocalScale(Vec3(value)); };
    } else if (field == "active") {
        m_Rest = Vec4(object.IsActiveSelf());
        m_Write = [&object](const Vec4& value) { object.SetActive(value.x > 0.5f); };
    }
}

// "enabled" is looked at first and goes through SetEnabled. The described fields are written
// straight into the component's memory, so no setter runs and the component isn't told. An unknown
// field or one of another type matches no branch.
void AnimatedValue::BindComponent(Component& component, std::string_view field) {
    m_Target = AnyRef(&component);
    const Instance instance = component.Reflect();
    const FieldInfo* info = instance.type->FindField(field);
    const Place place = info ? info->In(instance.address) : Place{};
    if (field == "enabled") {
        m_Rest = Vec4(component.IsEnabled());
        m_Write = [&component](const Vec4& value) { component.SetEnabled(value.x > 0.5f); };
    } else if (float* number = As<float>(place)) {
        m_Rest = Vec4(*number);
        m_Write = [number](const Vec4& value) { *number = value.x; };
    } else if (bool* truth = As<bool>(place)) {
        m_Rest = Vec4(*truth);
        m_Write = [truth](const Vec4& value) { *truth = value.x > 0.5f; };
    } else if (Vec2* point = As<Vec2>(place)) {
        m_Rest = Vec4(*point, 0, 0);
        m_Write = [point](const Vec4& value) { *point = Vec2(value); };
    } else if (Vec3* vector = As<Vec3>(place)) {
        m_Rest = Vec4(*vector, 0);
        m_Write = [vector](const Vec4& value) { *vector = Vec3(value); };
    } else if (Color* color = As<Color>(place)) {
        m_Rest = Vec4(color->r, color->g, color->b, color->a);
        m_Write = [color](const Vec4& value) { *color = {value.r, value.g, value.b, value.a}; };
    }
}

} // namespace engine
