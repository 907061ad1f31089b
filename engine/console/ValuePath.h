// Names a value of the running game through the class descriptions: "Truck:VehicleController.wheels[0].load".
#pragma once

#include "engine/console/CommandLine.h"
#include "engine/core/TypeInfo.h"

namespace engine {

// The path makes sense, but something on its way does not exist at the moment.
class ValueAbsent : public CommandError {
public:
    using CommandError::CommandError;
};

class ValuePath {
public:
    // All three throw a `CommandError` that says which step is wrong.
    explicit ValuePath(std::string_view text);
    // A bool, number or text, or a list or record of them. Enums and references read as their names, or "none".
    Json Read();
    // Calls the operation that the path ends in. Null if that returns nothing.
    Json Call(std::span<const std::string> arguments);

    // The number of a value that `Read` gave as an enum's name.
    std::optional<int64_t> EnumNumber() const { return m_EnumNumber; }

private:
    Place Walk(std::span<const std::string> arguments, bool endsInOperation);
    Instance FindRoot();
    Json ReadPreference() const;
    Json Present(const Place& place);

    std::string m_ObjectPath;
    std::string m_RootName;
    std::string m_Rest;                   // all after the root's name and its dot
    std::vector<std::string> m_Steps;     // members, and places in lists
    const TypeInfo* m_RootType = nullptr; // null for a preference
    Ref<Entity> m_Root;                   // searching the world is slow, and `wait` reads every frame
    std::optional<int64_t> m_EnumNumber;
};

} // namespace engine
