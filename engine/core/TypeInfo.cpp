/*
 * Keeps the tables of described classes and uses them to find types by name, to call operations
 * and to move field values between objects and JSON. Registrations link themselves into one list
 * while statics are initialised, and the first search by name builds an index from it. A table
 * takes copies of its bases' members with shifted offsets, so reading, writing and calling need
 * only the address of the whole object.
 */
#include "engine/core/TypeInfo.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <map>
#include <utility>

namespace engine {

namespace {

// Null before any constructor runs, so registrations in other source files can link themselves in
// whatever their order.
const TypeRegistration* s_FirstRegistration = nullptr;

using Index = std::map<std::string_view, const TypeRegistration*>;

Index BuildIndex() {
    Index index;
    for (const TypeRegistration* type = s_FirstRegistration; type; type = type->next) {
        // A full name overwrites, a short one only fills a gap. So a class registered as "B" keeps
        // that key even when "A::B" is met first. Of "A::B" and "C::B", the one registered last
        // gets "B", as the list runs from newest to oldest.
        index[type->name] = type;
        if (const size_t scope = type->name.rfind("::"); scope != std::string_view::npos)
            index.try_emplace(type->name.substr(scope + 2), type);
    }
    return index;
}

// From the back, so that a class's own member hides one of its base.
template <class Member>
const Member* FindByName(const std::vector<Member>& members, std::string_view name) {
    const auto found = std::find_if(members.rbegin(), members.rend(), [name](auto& it) { return it.name == name; });
    return found == members.rend() ? nullptr : &*found;
}

bool IsCarried(const FieldInfo& field) {
    return field.isAuthored && !field.IsStatic();
}

} // namespace

TypeRegistration::TypeRegistration(std::string_view name, const TypeInfo& (*get)())
    : name(name), get(get), next(std::exchange(s_FirstRegistration, this)) {}

Place OperationInfo::Call(void* instance, std::span<const Json> arguments, Reading& reading) const {
    if (arguments.size() != parameters.size())
        throw std::runtime_error(Format("{} takes {} arguments, not {}", name, parameters.size(), arguments.size()));
    if (!isStatic && !instance)
        throw std::runtime_error(Format("{} needs an instance", name));
    // The offset leads from the whole object to the base part that declared the operation.
    return invoke(isStatic ? nullptr : static_cast<char*>(instance) + offset, arguments, reading);
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
    // Built once, so a registration made after the first search is not found here, though All
    // would list it.
    static const Index index = BuildIndex();
    const auto found = index.find(name);
    return found == index.end() ? nullptr : &found->second->get();
}

std::vector<const TypeInfo*> TypeInfo::All() {
    std::vector<const TypeInfo*> types;
    for (const TypeRegistration* type = s_FirstRegistration; type; type = type->next)
        types.push_back(&type->get());
    std::ranges::sort(types, {}, &TypeInfo::Name);
    return types;
}

bool TypeInfo::IsA(const TypeInfo& other) const {
    return this == &other || std::ranges::any_of(m_Bases, [&](const TypeInfo* base) { return base->IsA(other); });
}

const FieldInfo* TypeInfo::FindField(std::string_view name) const {
    return FindByName(m_Fields, name);
}

const OperationInfo* TypeInfo::FindOperation(std::string_view name) const {
    return FindByName(m_Operations, name);
}

void TypeInfo::Inherit(const TypeInfo& base, ptrdiff_t offset) {
    m_Bases.push_back(&base);
    // Offsets add up along the chain: a field at 8 in a base that lies at 16 ends at 24. Bases
    // must come before the class's own Add calls, or FindByName would prefer the inherited member.
    for (const FieldInfo& field : base.m_Fields)
        m_Fields.emplace_back(field).offset += offset;
    for (const OperationInfo& operation : base.m_Operations)
        m_Operations.emplace_back(operation).offset += offset;
}

void TypeInfo::Add(const FieldInfo& field) {
    m_Fields.push_back(field);
}

void TypeInfo::Add(OperationInfo operation) {
    m_Operations.push_back(std::move(operation));
}

void ReadField(Instance instance, const Json& member, Reading& reading) {
    // Caught for each member, so one bad value is reported and the remaining fields are still
    // read.
    try {
        const FieldInfo* field = instance.type->FindField(member.Key());
        if (field && IsCarried(*field))
            field->kind->Read(field->In(instance.address).address, member, reading);
        else if (member.Key() != "type")
            reading.OnUnknownKey(member, *instance.type);
    } catch (const JsonError& error) {
        reading.OnError(error);
    }
}

void ReadFields(Instance instance, const Json& json, Reading& reading) {
    for (const Json& member : json.Members())
        ReadField(instance, member, reading);
}

Json WriteFields(Instance instance) {
    Json record = Json::Object();
    for (const FieldInfo& field : instance.type->Fields())
        if (IsCarried(field))
            record.Set(field.name, field.In(instance.address).Write());
    return record;
}

void CopyFields(Instance to, Instance from, const Remap& remap) {
    // The offsets of the target's type serve both objects, so the source must have the same
    // layout.
    for (const FieldInfo& field : to.type->Fields())
        if (IsCarried(field))
            field.kind->Copy(field.In(to.address).address, field.In(from.address).address, remap);
}

} // namespace engine
