#include "engine/core/Describe.h"

#include "engine/core/Text.h"

namespace engine {

std::vector<EnumMember> MakeEnumMembers(std::string_view names, std::span<const int64_t> values) {
    std::vector<EnumMember> members;
    for (std::string_view name : Split(names, ","))
        members.push_back({Trim(name), values[members.size()]});
    return members;
}

std::string EnumText(std::span<const EnumMember> members, int64_t value) {
    const std::string_view name = kinds::EnumName(members, value);
    return name.empty() ? std::to_string(value) : std::string(name);
}

} // namespace engine
