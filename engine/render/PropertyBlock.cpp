/*
 * Keeps named values in a list that is searched from the front, and converts them from and to
 * JSON. Set overwrites a known name in place, so no name occurs twice.
 */
#include "engine/render/PropertyBlock.h"

#include "engine/render/Texture.h"

namespace engine {

void PropertyBlock::Set(std::string_view name, const Value& value) {
    if (const Value* known = FindValue(name))
        *const_cast<Value*>(known) = value;
    else
        m_Entries.emplace_back(name, value);
}

const PropertyBlock::Value* PropertyBlock::FindValue(std::string_view name) const {
    for (const auto& [key, value] : m_Entries)
        if (key == name)
            return &value;
    return nullptr;
}

void PropertyBlock::ReadJson(const Json& json, Reading& reading) {
    for (const Json& member : json.Members()) {
        // The type must be settled before reading, since the visit fills whichever alternative is
        // held: "_MainTex" makes a texture, a number a float, and anything else a colour.
        Value value = member.Key().ends_with("Tex") ? Value(Ref<Texture>())
                      : member.IsNumber()           ? Value(0.0f)
                                                    : Value(Color());
        std::visit([&](auto& held) { FromJson(member, held, reading); }, value);
        Set(member.Key(), value);
    }
}

Json PropertyBlock::WriteJson() const {
    Json json = Json::Object();
    for (const auto& [name, value] : m_Entries)
        json.Set(name, std::visit([](const auto& held) { return ToJson(held); }, value));
    return json;
}

} // namespace engine
