/*
 * Reads authored listeners from JSON and calls them when the event is raised. ReadCall settles the
 * target, the operation and an optional constant while reading, so mistakes surface there and
 * CallAll has nothing left to look up by name.
 */
#include "engine/scene/WiredEvent.h"

#include "engine/core/Text.h"
#include "engine/scene/Component.h"

namespace engine {

void WiredCalls::ReadJson(const Json& json, Reading& reading) {
    m_Calls.clear();
    for (const Json& call : json.Items())
        m_Calls.push_back(ReadCall(call, reading));
}

WiredCalls::Call WiredCalls::ReadCall(const Json& json, Reading& reading) {
    const Json *path = json.Find("target"), *name = json.Find("call"), *constant = json.Find("with");
    if (!path || !name)
        json.Fail("a wired call needs \"target\" and \"call\"");
    Ref<Entity> named;
    FromJson(*path, named, reading);

    std::vector<Ref<Entity>> candidates;
    if (const auto object = named.As<Object>())
        std::ranges::copy(object->GetAll<Component>(), std::back_inserter(candidates));
    candidates.push_back(named);
    Call call;
    // The first candidate with the operation wins. Components come before the object itself; a
    // target that is a component is the sole candidate.
    for (const auto& candidate : candidates)
        if (candidate && !call.operation)
            call = {candidate, candidate->Type()->FindOperation(name->AsString())};
    if (!call.operation)
        name->Fail(Format("{} has no operation {}", path->Dump(), name->Dump()));

    const auto& parameters = call.operation->parameters;
    if (parameters.size() > 1 || (constant && parameters.empty()))
        name->Fail(Format("{} takes {} arguments", name->Dump(), parameters.size()));
    // A text given for a parameter that holds a reference names an entity, so it is resolved now
    // rather than passed on as text.
    if (constant && constant->IsString() && parameters[0]->Target())
        call.constant = reading.Resolve(*constant, *parameters[0]->Target());
    else if (constant)
        call.constant = *constant;
    return call;
}

Json WiredCalls::WriteJson() const {
    Json names = Json::Array();
    for (const Call& call : m_Calls)
        names.Add(call.operation->name);
    return names;
}

void WiredCalls::CopyFrom(const WiredCalls& original, const Remap& remap) {
    m_Calls = original.m_Calls;
    for (Call& call : m_Calls) {
        // References in constants go through the same remapping as targets, so that a copy treats
        // both alike.
        call.target = remap(call.target);
        if (call.constant && call.constant->IsReference())
            call.constant = remap(call.constant->AsReference());
    }
}

void WiredCalls::CallAll(const Json& argument) const {
    Reading reading;
    for (const Call& call : m_Calls)
        if (Entity* target = call.target.GetEntity()) {
            // The span covers one value or none. ReadCall admits at most one parameter, so it
            // can't reach past the single constant or argument; an operation without parameters
            // simply ignores the event's argument.
            const std::span arguments(call.constant ? &*call.constant : &argument, call.operation->parameters.size());
            call.operation->Call(target->Reflect().address, arguments, reading);
        }
}

} // namespace engine
