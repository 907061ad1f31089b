// What moves an action: one control, or a composite of several, with its processors.
#pragma once

#include "engine/input/InputDevice.h"
#include "engine/input/Processors.h"

#include <optional>

namespace engine {

using DeviceList = std::span<const Ref<InputDevice>>;

// A value and the control that had the greatest share in it.
struct InputReading {
    Vec2 value{0.0f};
    DeviceControl source;

    float Magnitude() const { return glm::length(value); }
};

class Binding {
public:
    enum class Role { Value, Up, Down, Left, Right, Modifier }; // an axis has its negative side on the left

    struct Part {
        Role role;
        std::string path;
        const Control* control; // of the override while there is one; null when that is empty
        Processors processors;
    };

    // All three throw for a path, composite, role or processor that does not exist.
    static Binding ToControl(std::string_view path, std::string_view processors = {});
    static Binding Composite(std::string_view notation, std::string_view processors = {});
    void AddPart(std::string_view role, std::string_view path, std::string_view processors = {});

    // A binding to one control has one part.
    std::span<const Part> Parts() const { return m_Parts; }

    // Binds a part to another path, or to nothing with an empty one; without a path the authored one is back.
    void Override(size_t part, std::optional<std::string_view> path);

    bool Uses(const Control& control) const;
    InputReading Read(DeviceList devices) const;

private:
    enum class Kind { Single, Axis, UnitVector, SquareVector, Modified };

    Binding(Kind kind, std::string_view processors) : m_Kind(kind), m_Processors(processors) {}

    InputReading Strongest(Role role, DeviceList devices) const;
    InputReading ReadAxis(Role negative, Role positive, DeviceList devices) const;
    InputReading ReadVector(DeviceList devices) const;
    InputReading ReadUnprocessed(DeviceList devices) const;

    Kind m_Kind;
    Processors m_Processors;
    std::vector<Part> m_Parts;
};

} // namespace engine
