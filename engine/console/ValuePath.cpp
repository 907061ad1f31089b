/*
 * Resolves a dotted path to a value of the running game, or to an operation to call, and gives the
 * result as Json. The constructor parses the text and finds the root's type; the world is searched
 * only once a read or call needs an instance, and what is found is kept. From the root, each step
 * turns one Place into the next, and all of them live until the last is written. Preferences go
 * another way, through stored text. Mistakes in a path throw CommandError, things missing at the
 * moment ValueAbsent.
 */
#include "engine/console/ValuePath.h"

#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Asset.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr std::string_view k_None = "none";

// "a.b[2].c" gives a, b, 2, c.
std::vector<std::string> SplitSteps(std::string_view text) {
    // "a.b[2].c" becomes "a.b.2.c", so a place in a list is a step like any other. The pieces are
    // views, so they are copied to strings before `dotted` goes.
    const std::string dotted = ReplaceAll(ReplaceAll(text, "[", "."), "]", "");
    const std::vector<std::string_view> steps = Split(dotted, ".");
    return {steps.begin(), steps.end()};
}

template <class T>
Place Keep(T value) {
    // The Place holds the shared pointer beside the address, so a computed value lives as long as
    // a copy of its Place.
    const auto kept = std::make_shared<T>(std::move(value));
    return {&KindOf<T>(), kept.get(), kept};
}

// The parameter's kind decides, not the look of the word: 12 stays text for a string, so that test
// comes first, and is parsed to a number elsewhere. Likewise "none" is null only where the kind
// has a target.
Json ToArgument(const std::string& word, const Kind* parameter) {
    if (parameter == &KindOf<std::string>())
        return word;
    if (parameter == &KindOf<bool>() && (word == "0" || word == "1"))
        return word == "1";
    if (parameter->Target())
        return word == k_None ? Json() : Json(word);
    try {
        return Json::Parse(word);
    } catch (const JsonError&) {
        return word; // the name of an enum's member, or a colour
    }
}

Place Invoke(const OperationInfo& operation, void* instance, std::span<const std::string> words) {
    // The loop below takes one parameter for each word. An operation in the middle of a path gets
    // no words, so it must have no parameters.
    if (words.size() != operation.parameters.size())
        throw CommandError(Format("{} takes {} argument(s)", operation.name, operation.parameters.size()));
    std::vector<Json> arguments;
    for (size_t index = 0; index < words.size(); ++index)
        arguments.push_back(ToArgument(words[index], operation.parameters[index]));
    ContentReading reading;
    return operation.Call(instance, arguments, reading);
}

[[noreturn]] void FailNoMember(const TypeInfo& type, std::string_view name) {
    std::vector<std::string_view> names;
    for (const FieldInfo& field : type.Fields())
        names.push_back(field.name);
    for (const OperationInfo& operation : type.Operations())
        names.push_back(operation.name);
    throw CommandError(Format("{} has no member \"{}\", only: {}", type.Name(), name, Join(names, ", ")));
}

// When reading, a field hides an operation of the same name, and an operation that is met is
// called. When calling, fields are passed over.
Place Member(Instance instance, std::string_view name, std::span<const std::string> arguments, bool isCall) {
    if (const FieldInfo* field = isCall ? nullptr : instance.type->FindField(name))
        return field->In(instance.address);
    if (const OperationInfo* operation = instance.type->FindOperation(name))
        return Invoke(*operation, instance.address, arguments);
    FailNoMember(*instance.type, name);
}

// Decides whether the path needs an instance. An unknown member fails here, before the world is
// searched for its owner.
bool IsStaticMember(const TypeInfo& type, std::string_view name) {
    const FieldInfo* field = type.FindField(name);
    const OperationInfo* operation = type.FindOperation(name);
    if (!field && !operation)
        FailNoMember(type, name);
    return field ? field->IsStatic() : operation->isStatic;
}

Place ListMember(const Place& list, size_t count, const std::string& step) {
    if (step == "Count")
        return Keep(int64_t(count));
    const std::optional<int64_t> index = ParseInteger(step);
    // The sign is tested before the cast below, which would turn -1 into a huge place and report
    // it as absent instead of wrong.
    if (!index || *index < 0)
        throw CommandError(Format("A list has [PLACE] and Count, but no \"{}\"", step));
    // In a list of 4, [4] is absent rather than wrong, as the list may be longer at the next read.
    if (size_t(*index) >= count)
        throw ValueAbsent(Format("The list has {} places, so no [{}]", count, step));
    return list.kind->Element(list.address, *index);
}

Place Step(const Place& from, const std::string& step, std::span<const std::string> arguments, bool isCall) {
    if (!from.kind)
        throw CommandError(Format("Nothing is returned before \"{}\"", step));
    // A call skips this branch, since neither a place in a list nor its Count can be called.
    if (const std::optional<size_t> count = from.kind->Count(from.address); count && !isCall)
        return ListMember(from, *count, step);
    if (from.kind == &KindOf<Vec3>() && step == "Length")
        return Keep(glm::length(*static_cast<Vec3*>(from.address)));
    if (const Instance inside = from.kind->Inside(from.address); inside.type)
        return Member(inside, step, arguments, isCall);
    // The value is written only to choose the error: a null or a reference may lead somewhere
    // later, but a plain number has no members at any time.
    if (const Json value = from.Write(); value.IsNull() || value.IsReference())
        throw ValueAbsent(Format("What comes before \"{}\" is none", step));
    throw CommandError(Format("What comes before \"{}\" has no members", step));
}

// A null entity fails all three casts and ends as "none". An entity of another class goes by the
// name of its actual class, which typeid takes from the object itself.
std::string NameOf(Entity* entity) {
    if (const auto* object = dynamic_cast<Object*>(entity))
        return object->Name();
    if (const auto* component = dynamic_cast<Component*>(entity))
        return component->Name();
    if (const auto* asset = dynamic_cast<Asset*>(entity))
        return asset->Name();
    return entity ? ClassName(typeid(*entity)) : std::string(k_None);
}

// Arrays are rebuilt item by item at any depth, so a list of references reads as a list of names,
// with "none" for each null.
Json WithNames(const Json& value) {
    if (value.IsReference())
        return NameOf(value.AsReference().GetEntity());
    if (value.IsArray()) {
        Json list = Json::Array();
        for (const Json& item : value.Items())
            list.Add(WithNames(item));
        return list;
    }
    return value.IsNull() ? Json(k_None) : value;
}

// What is active and enabled goes first.
Ref<Entity> FindInWorld(const TypeInfo& type, const std::string& objectPath) {
    for (const Search search : {Search::ActiveOnly, Search::IncludeInactive}) {
        // The search further down sees components only, so objects are looked up by path here and
        // `continue` skips the rest.
        if (&type == &Object::StaticType()) {
            if (const Ref<Object> object = World::FindObject(objectPath, search))
                return object;
            continue;
        }
        // The slash put before both paths lets only whole names match: "Truck" fits "Yard/Truck",
        // as "/Yard/Truck" ends with "/Truck", but not "BigTruck". An empty path takes the first
        // component of the type. The second pass also accepts disabled ones.
        for (const Ref<Component>& component : World::FindAll<Component>(search))
            if (component->Type()->IsA(type) && (component->IsEnabled() || search == Search::IncludeInactive) &&
                (objectPath.empty() || ("/" + component->GetObject().PathName()).ends_with("/" + objectPath)))
                return component;
    }
    return nullptr;
}

} // namespace

ValuePath::ValuePath(std::string_view text) {
    // A preference's key may hold colons, so it is not cut. Elsewhere the first colon ends the
    // object's path, unless it starts a "::" within the type's name.
    const size_t colon = text.starts_with("prefs.") ? std::string_view::npos : text.find(':');
    if (colon != std::string_view::npos && text.substr(colon, 2) != "::") {
        m_ObjectPath = text.substr(0, colon);
        text.remove_prefix(colon + 1);
    }
    const size_t dot = text.find('.');
    if (dot == std::string_view::npos)
        throw CommandError("A value is Type.member, Object:Type.member or prefs.KEY");
    m_RootName = text.substr(0, dot);
    m_Rest = text.substr(dot + 1);
    m_Steps = SplitSteps(m_Rest);
    m_RootType = TypeInfo::Find(m_RootName);
    if (!m_RootType && m_RootName != "prefs")
        throw CommandError(Format("No class \"{}\" is described", m_RootName));
}

Json ValuePath::Read() {
    if (!m_RootType)
        return WithNames(ReadPreference());
    // Operations on the way, even one at the end, are called without arguments.
    const Place place = Walk({}, false);
    if (!place.kind)
        throw CommandError(Format("{} returns nothing", m_Steps.back()));
    return Present(place);
}

Json ValuePath::Call(std::span<const std::string> arguments) {
    if (!m_RootType)
        throw CommandError("A preference cannot be called");
    const Place result = Walk(arguments, true);
    return result.kind ? Present(result) : Json();
}

Place ValuePath::Walk(std::span<const std::string> arguments, bool endsInOperation) {
    std::vector<Place> way; // keeps the results of operations alive, for the later steps point into them
    for (const std::string& step : m_Steps) {
        // Addresses are compared, not texts: in "next.next" both steps read the same, but only the
        // second may get the arguments.
        const bool isCall = endsInOperation && &step == &m_Steps.back();
        const auto given = isCall ? arguments : std::span<const std::string>();
        way.push_back(way.empty() ? Member(FindRoot(), step, given, isCall) : Step(way.back(), step, given, isCall));
    }
    // Copied before the move empties `way`. The whole row then becomes the owner of the returned
    // Place, whose address may lie inside an earlier result.
    const Place last = way.back();
    return {last.kind, last.address, std::make_shared<std::vector<Place>>(std::move(way))};
}

Instance ValuePath::FindRoot() {
    if (IsStaticMember(*m_RootType, m_Steps.front()))
        return {m_RootType, nullptr};
    // A search that found nothing is repeated at the next read, so an object that appears later is
    // still found.
    if (!m_Root)
        m_Root = FindInWorld(*m_RootType, m_ObjectPath);
    if (!m_Root)
        throw ValueAbsent(Format("There is no {}{}{}", m_RootName, m_ObjectPath.empty() ? "" : " on ", m_ObjectPath));
    return m_Root->Reflect();
}

// A preference that holds a record as text can be looked into.
Json ValuePath::ReadPreference() const {
    // Keys may hold dots, so the whole rest is tried first. For "prefs.save.cars[1]" that is
    // "save.cars[1]"; failing this, the text under "save" is parsed and followed through cars and
    // 1.
    if (Prefs::Has(m_Rest))
        return Prefs::Get(m_Rest);
    const std::string record = Prefs::GetString(m_Steps.front());
    if (record.empty())
        return {};
    const Json root = Json::Parse(record);
    const Json* value = &root;
    for (const std::string& step : std::span(m_Steps).subspan(1)) {
        if (value->IsArray() && step == "Count")
            return value->Items().size();
        // A step that is no number becomes -1, which as size_t lies beyond the end of an array and
        // so counts as absent.
        const size_t index = size_t(ParseInteger(step).value_or(-1));
        value = !value->IsArray()               ? value->Find(step)
                : index < value->Items().size() ? &value->Items()[index]
                                                : nullptr;
        if (!value)
            throw ValueAbsent(Format("The preference {} holds no \"{}\"", m_Steps.front(), step));
    }
    return *value;
}

// A value whose kind has a name for it gives that name and leaves its number for EnumNumber. Any
// other value clears the number, so it belongs to the last one presented.
Json ValuePath::Present(const Place& place) {
    const std::string_view name = place.kind->NameOf(place.address);
    m_EnumNumber = name.empty() ? std::nullopt : std::optional(place.Write().AsInteger());
    return name.empty() ? WithNames(place.Write()) : Json(name);
}

} // namespace engine
