/*
 * Turns the state of devices into the value of one binding. Paths are resolved to controls when a
 * part is added or overridden, so reading needs no lookup by name. A read picks the strongest
 * control for a role among all parts and devices, combines the roles as the kind of binding
 * demands, and then applies the binding's processors. Those of a part have run earlier, before the
 * comparison.
 */
#include "engine/input/Binding.h"

#include "engine/core/Text.h"
#include "engine/input/Notation.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

// "negative" and "left" share a role, as do "positive" and "right", so a 1D axis is read just like
// the horizontal half of a vector.
Binding::Role ParseRole(std::string_view name) {
    using enum Binding::Role;
    static constexpr std::pair<std::string_view, Binding::Role> k_Roles[] = {
        {"up", Up},         {"down", Down},      {"left", Left},     {"right", Right},
        {"negative", Left}, {"positive", Right}, {"binding", Value}, {"modifier", Modifier}};
    for (const auto& [roleName, role] : k_Roles)
        if (EqualsIgnoringCase(roleName, name))
            return role;
    throw std::invalid_argument("A composite has no part \"" + std::string(name) + "\"");
}

} // namespace

Binding Binding::ToControl(std::string_view path, std::string_view processors) {
    Binding binding(Kind::Single, processors);
    binding.AddPart("binding", path);
    return binding;
}

Binding Binding::Composite(std::string_view notation, std::string_view processors) {
    const std::vector<NotationTerm> terms = ParseNotation(notation);
    // Anything but exactly one term leaves the name empty, which matches no composite and throws
    // below.
    const std::string name = terms.size() == 1 ? terms[0].name : "";
    if (name == "1DAxis")
        return {Kind::Axis, processors};
    if (name == "2DVector")
        return {terms[0].Parameter("mode", 0) == 1 ? Kind::SquareVector : Kind::UnitVector, processors};
    if (name == "OneModifier")
        return {Kind::Modified, processors};
    throw std::invalid_argument("There is no composite \"" + std::string(notation) + "\"");
}

void Binding::AddPart(std::string_view role, std::string_view path, std::string_view processors) {
    m_Parts.push_back({ParseRole(role), std::string(path), &ControlLayout::Get(path), Processors(processors)});
}

void Binding::Override(size_t part, std::optional<std::string_view> path) {
    Part& overridden = m_Parts.at(part);
    // The authored path stays in the part, so it can come back. If the lookup throws, the control
    // from before stays in place.
    const std::string_view effective = path.value_or(overridden.path);
    overridden.control = effective.empty() ? nullptr : &ControlLayout::Get(effective);
}

bool Binding::Uses(const Control& control) const {
    return std::ranges::any_of(m_Parts,
                               [&](const Part& part) { return part.control && part.control->Overlaps(control); });
}

InputReading Binding::Read(DeviceList devices) const {
    InputReading reading = ReadUnprocessed(devices);
    reading.value = m_Processors.Apply(reading.value);
    return reading;
}

InputReading Binding::ReadUnprocessed(DeviceList devices) const {
    switch (m_Kind) {
    case Kind::Axis:
        return ReadAxis(Role::Left, Role::Right, devices);
    case Kind::UnitVector:
    case Kind::SquareVector:
        return ReadVector(devices);
    case Kind::Modified:
        // The modifier is only a gate: below the press point the reading is empty, otherwise the
        // value part alone decides it.
        if (Strongest(Role::Modifier, devices).value.x < k_PressPoint)
            return {};
        break;
    case Kind::Single:
        break;
    }
    return Strongest(Role::Value, devices);
}

InputReading Binding::Strongest(Role role, DeviceList devices) const {
    // Halves that make up an axis count as they stand.
    const bool isPress = role == Role::Value || role == Role::Modifier;
    InputReading strongest;
    for (const Part& part : m_Parts) {
        if (part.role != role || !part.control)
            continue;
        for (const Ref<InputDevice>& device : devices) {
            if (!device)
                continue;
            const Vec2 value =
                part.processors.Apply(isPress ? device->ReadPress(*part.control) : device->Read(*part.control));
            // Strictly greater, so the earlier part or device wins a tie, and controls at rest
            // leave the reading without a source.
            if (glm::length(value) > strongest.Magnitude())
                strongest = {value, {device, part.control}};
        }
    }
    return strongest;
}

InputReading Binding::ReadAxis(Role negative, Role positive, DeviceList devices) const {
    const InputReading low = Strongest(negative, devices);
    const InputReading high = Strongest(positive, devices);
    // Opposite sides cancel out: 1 and 1 give 0, 0.25 and 1 give 0.75. On a tie the positive side
    // is the source.
    return {{high.value.x - low.value.x, 0.0f}, low.value.x > high.value.x ? low.source : high.source};
}

InputReading Binding::ReadVector(DeviceList devices) const {
    const InputReading x = ReadAxis(Role::Left, Role::Right, devices);
    const InputReading y = ReadAxis(Role::Down, Role::Up, devices);
    // Rounding makes a half-pressed side count fully or not at all: 0.4 gives 0, 0.6 gives 1.
    // Right and up together give (1, 1), which the unit kind shortens to about (0.71, 0.71). The
    // `max` avoids a division by zero at rest.
    Vec2 value(std::round(x.value.x), std::round(y.value.x));
    if (m_Kind == Kind::UnitVector)
        value /= std::max(1.0f, glm::length(value));
    return {value, x.Magnitude() > y.Magnitude() ? x.source : y.source};
}

} // namespace engine
